#pragma once
// What the screens around a match all ask about it.
#include <memory>
#include <string>
#include <string_view>

class ActiveEventState;
class StateData;
class UISpecialEventProgressPanel;
struct CareerStageData;
struct TierData;
namespace engine {
class SceneObject;
}

namespace MatchFacts {

StateData& State();
CareerStageData* Stage();                   // none outside the career
std::shared_ptr<ActiveEventState> Event();  // the special event that the match belongs to, or none
bool IsChallenge();                         // of a friend

// Coins: those of the career's stage, else of the tier. The prize is less its taxes.
int Fee(const TierData& tier);
int Prize(const TierData& tier);
const char* TitleKey(const TierData& tier);  // of the kind of match

std::string WindText(float speed);  // with one decimal

// A new panel of the event's progress, or none outside an event. The menus' background turns gold for a VIP.
UISpecialEventProgressPanel* CreateEventProgress(engine::SceneObject& container);

// States of the tutorial, by their class.
bool IsTutorialDone(std::string_view state);
bool IsInTutorial(std::string_view state);

}  // namespace MatchFacts
