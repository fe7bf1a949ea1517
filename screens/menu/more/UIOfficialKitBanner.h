#pragma once
// A club's kit in the shop: its texts, and a ribbon for those who own it.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"

class TextBestFitEqualizer;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

struct OfficialKitDescription;

class UIOfficialKitBanner : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> ownedRibbonImg;
    engine::Ref<engine::Text> tfRibbonLabel;
    std::vector<engine::Ref<engine::Text>> descriptionTexts;
    engine::Ref<TextBestFitEqualizer> textsEqualizer;  // may be nullptr

    void SetupBanner(std::shared_ptr<OfficialKitDescription> data);  // again after a purchase

private:
    bool IsOwned() const;

    std::shared_ptr<OfficialKitDescription> internalData_;
};
