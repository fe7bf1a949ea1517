#pragma once
// What the fake providers show over everything else: a banner, or a card that can be closed after a moment.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "services/ads/types.h"

namespace engine {
class Button;
class Text;
class UIImage;
}  // namespace engine

namespace Nool::Ads {

class AdsFakeAdDisplay : public engine::Component {
public:
    enum class Mode { None, Banner, Fullscreen };

    static AdsFakeAdDisplay* GetOrCreate();

    // Set by the template
    engine::Ref<engine::SceneObject> view, fullscreen, skipButton;
    engine::Ref<engine::UIImage> topBanner, bottomBanner, card;  // each with a Title and a Subtitle
    engine::Ref<engine::Text> status, closeLabel;
    engine::Ref<engine::Button> closeButton;

    // Does nothing while a card is shown: the card would disappear without calling its callback.
    void ShowBanner(const std::string& title, const std::string& subtitle, engine::Color accent,
                    AdsBannerPosition position);
    void HideBanner();
    // Calls `onFail` at once while another card is shown, otherwise `onSuccess` when the player closes the card.
    void ShowFullscreen(const std::string& title, const std::string& subtitle, engine::Color accent, bool rewarded,
                        Action onSuccess, const Action& onFail);
    void Complete();

    void OnFrame() override;

private:
    void SetMode(Mode mode);
    void SetCanClose(bool can);

    Mode mode_ = Mode::None;
    bool isRewarded_ = false;
    bool canClose_ = false;
    double unlockCloseAt_ = 0;  // real time
    Action onSuccess_;
};

}  // namespace Nool::Ads
