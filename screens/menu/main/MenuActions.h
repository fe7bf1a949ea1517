#pragma once
// What the buttons of several pages do alike.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
}

namespace menus {

bool IsOnline();  // connected, and not logged in for offline play
bool HasInternet();
bool HasLearntBags();  // until then nothing leads a newcomer away from that lesson

void TellSkillsPanel(std::string_view message);  // of the shop that opens over it

// `area` is the section at which it opens; none: wherever the shop thinks best.
void OpenShop(bool fromFooter, const std::string& area = {});

// Whether the friends' page can open. If not, the player is asked for the login or the permission that it needs.
bool MayVisitFriends();
void ChooseFriendsSection();  // gifts after a press on the gift button, else playing

void LoginForPrize();  // at the social network, behind the panel that waits for the connection

void ShowAll(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool shown);

// A copy of the template that fills the placeholder's middle; nullptr without either.
engine::SceneObject* Instantiate(const engine::SceneObject* original, engine::SceneObject* placeholder);

}  // namespace menus
