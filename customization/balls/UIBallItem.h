#pragma once
// The card of a ball: its level, cards and stats. A press equips it, its button upgrades it.
#include <memory>

#include "customization/balls/UIUpgradeCard.h"
#include "ui/widgets/UICardBar.h"

class UIBallStats;
struct BallObj;
struct UIBallCategoryData;

class UIBallItem : public UIUpgradeCard {
public:
    // Set by the scene
    engine::Ref<UIBallStats> stats;
    engine::Ref<engine::UIImage> iconBackground, statsBackground;
    engine::Ref<engine::Text> tfNew, tfUnlockLabel, tfEquippedLabel;
    engine::Ref<engine::SceneObject> LockedObj, EquippedObj, newMarker, stars, efcPerkStartPos;
    bool IsInShop = false;

    std::shared_ptr<BallObj> ballObj;
    bool upgradingBall = false;

    // `usePrevExp` shows the number of cards before the last ones came. `forceUnlocked` shows a ball that the player
    // doesn't own as if he had it at its first level.
    void Setup(const std::shared_ptr<BallObj>& ball, bool usePrevExp, bool forceUnlocked);
    void SetupStatus(bool usePrevExp, bool forceUnlocked, bool forceShowAnim);
    void ShowEquippedLabel(bool value);
    bool IsUpgrading() const { return upgradingBall || addingExp; }
    void AnimateExpFromPrevToCurrent();
    void AnimateExpFromCurrentToActual();

    void Signal_OnBallUpgradeRelease();
    void Signal_OnEquipRelease();

    static UICardBar::Count CountOf(const BallObj& ball, bool usePrevExp, bool asUnlocked);

private:
    int Level() const override;
    bool IsWaitingForAnswer() const override;
    const UIBallCategoryData& Look() const;
    CurrencyType Currency() const;
    void StopAnimations();
    void ShowLock(bool locked);
    void ToggleUpgradeUi(bool canUpgrade, bool showAnim);
    void LetCurrencyBarCount() const;
    engine::Routine UpgradingBall();
    engine::Routine AddExp();
    engine::Routine AddExpWhenIdle();

    bool forceUnlocked_ = false;
};
