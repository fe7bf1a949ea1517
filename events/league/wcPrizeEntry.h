#pragma once
// A row of the league's prizes: what a country's rank gives to its players.
#include <memory>

#include "events/league/wcPrizeEntryData.h"
#include "ui/scrollers/PoolingScroller.h"

namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class wcPrizeEntry : public PoolingSliderEntry {
public:
    using wcPrizeEntryData = ::wcPrizeEntryData;

    // Set by the template
    std::shared_ptr<const engine::Sprite> cashSprite, coinSprite;
    engine::Ref<engine::Text> rank, top100, others;
    engine::Ref<engine::UIImage> top100Icon, othersIcon;

    void SetValues(const std::any& content, int index) override;
};
