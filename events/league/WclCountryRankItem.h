#pragma once
// A country in the league's table. A tap on any country opens the list of the best players in the player's own.
#include <memory>
#include <string>
#include <vector>

#include "protocol/forward.h"
#include "ui/scrollers/SScrollItem.h"

class AnimatedTextUpdater;
namespace engine {
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class WclCountryRankItem : public UI::SmartScroller::SScrollItem {
public:
    // Set by the template
    engine::Ref<engine::Text> title, rank;
    engine::Ref<AnimatedTextUpdater> points;
    engine::Ref<engine::UIImage> flag;
    engine::Ref<engine::SceneObject> bg, bg2;  // of other countries, and of the player's
    engine::Ref<engine::ClipPlayer> animation;
    std::vector<std::string> moveAnims;  // clips: the row is lifted, lands, rests

    void OnItemIndexChanged(int index) override;
    float OnItemMoving(bool moving) override;
    void OnUserScoredPoints(int extraPoints);
    void AnimateToValue(int value);
    void OnItemClick();

private:
    std::shared_ptr<vazizo::leaderboard_country_entry> countryData_;
};
