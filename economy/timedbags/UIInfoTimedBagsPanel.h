#pragma once
// What a timed bag may give, and the ways to open it: by waiting, for cash, or for a video.
#include <memory>
#include <vector>

#include "ui/UIWindow.h"

class ImagesDispatcher;
class RtlTextEx;
class TimedBag;
class UITimedBagItem;
namespace engine {
class Button;
class ClipPlayer;
class RectTransform;
class UIImage;
}  // namespace engine

class UIInfoTimedBagsPanel : public UIWindow {
public:
    using Label = engine::Ref<RtlTextEx>;

    // Set by the scene
    engine::Ref<engine::RectTransform> windowTransform, headerTransform, contentTransform, firstRowTransform,
        secondRowTransform, thirdRowTransform, footerTransform;
    Label tfTitle, tfTitleDesc, tfCoinsDesc, tfCoinsDescText, tfCardsDesc, tfCashDesc, tfCashDescText, tfBagDesc;
    Label tfOpenBtnLabel, tfOpenBtnValue, tfUnlockBtnLabel, tfUnlockTimerDesc, tfUnlockTimer, tfUnlockAlert;
    Label tfAdCollect, tfAdDescription;
    engine::Ref<engine::UIImage> imgBagIcon, coinsIcon, cardsIcon, cashIcon;
    engine::Ref<ImagesDispatcher> bagParticles;
    engine::Ref<engine::Button> btPayToOpen, btUnlock, btOpen, btAdOpen;
    engine::Ref<engine::Animator> btAdOpenAnimator;
    engine::Ref<engine::ClipPlayer> uiAdGlowAnimator;
    std::vector<engine::Ref<engine::SceneObject>> ArrowPosition;  // one points at each slot
    std::vector<engine::Ref<engine::UIImage>> GrayScaleMatsImages;

    using UIWindow::OnShow;
    void OnShow(const std::shared_ptr<TimedBag>& bagSlot, UITimedBagItem* timeBagItem);
    void OnClosePanel() { Close(); }

    void Signal_OnUnlockRelease();
    void Signal_OnPayToOpenFullPriceRelease();
    void Signal_OnOpenRelease();
    void Signal_OnCloseRelease() override;
    void Signal_OnOkRelease() { UIWindow::Signal_OnCloseRelease(); }
    void OnVideoAdButtonClick();
    void TimedBagAdSuccess();  // the video that opens it was watched
    void TimedBagAdFail() {}

    float GrayScaleAmount() const { return grayScaleAmount_; }  // of the video button's pictures
    void SetGrayScaleAmount(float amount) { SetGreyscaleLevel(amount); }
    void SetGreyscaleLevel(float amount);

    void OnFrame() override;

private:
    void OnLeft() override;
    void ShowTitle();
    void ShowContents();
    void ShowWaysToOpen();
    void FitWindow();
    void SetupVideoButton();
    void UpdateVideoButton();
    void EnableVideoButton(bool enabled, const char* motion);
    void ShowVideoCooldown(float seconds);
    bool OffersVideo() const;
    bool IsUnlocking() const;
    int Price() const;

    std::shared_ptr<TimedBag> currentTimedBag_;
    engine::Ref<UITimedBagItem> bagItem_;
    double lastCheckTime_ = 0;  // game time; of the video button
    float grayScaleAmount_ = 0;
};
