#pragma once
// Before a lucky shot: the prizes of the target's rings, and the choice to play or to go home. When the prizes have
// changed since the free shot, the window flips over from the old ones to the golden ones, once.
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "screens/menu/more/LuckyShotSections.h"
#include "ui/UIWindow.h"

class UIElasticInAndOut;

struct PrizeData;
namespace engine {
class Sprite;
}

class UILuckyShotEnterPopup : public UIWindow {
public:
    struct BagUiData {
        std::string bagName;
        std::shared_ptr<const engine::Sprite> bagSprite;
    };

    // Set by the scene
    engine::Ref<HeaderSection> headerSection;
    engine::Ref<TitleSection> titleSection;
    engine::Ref<PlayButtonSection> playButtonSection;
    engine::Ref<BackgroundSection> backgroundSection;
    engine::Ref<PrizeSection> prizeSection;
    engine::Ref<engine::SceneObject> contentToRotate, no_prizes;
    engine::Ref<UIElasticInAndOut> backButtonAnimation;
    float halfRotationTime = 0.3f;

    void OnShow() override;
    void Signal_OnPlayRelease();
    void Signal_OnCloseRelease() override;

    void SetupGraphicForFree();
    void SetupGraphicForPremium();
    void ChangeFromFreeToPremium() { flip_ = StartRoutine(RotateAnimation()); }
    void SetupPrizesLogic(bool showPreviousPrizes);
    void RefreshPrices();
    void UpdateInterface() { RefreshPrices(); }  // after a purchase
    static std::optional<BagUiData> GetBagUiData(int id);

private:
    std::array<ConfigurableSection*, 5> InitSections() const;
    engine::Routine RotateAnimation();
    engine::Routine Squeeze(float from, float to);
    static void ShowPrize(PrizeUiData& ring, const PrizeData& prize);
    void OnLeft() override;

    engine::RoutineHandle flip_;
    bool returningHome_ = false, isFreeShotAvailable_ = true;
};
