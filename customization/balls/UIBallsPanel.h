#pragma once
// All balls as cards, those that the player owns first. Above them, the bonus that each category earns him.
#include "app/AssetBundleDownloadsManager.h"
#include "customization/balls/UICollectionPanel.h"
#include "economy/types.h"

class ContentScrollerUI;
struct BallObj;

class UIBallsPanel : public UICollectionPanel, public AssetBundleDownloadsManager::IListener {
public:
    // Set by the scene. A bonus has the children "Icon", "Value" and "Glow".
    engine::Ref<ContentScrollerUI> newScroller;
    engine::Ref<engine::SceneObject> standardBonus, premiumBonus, vipBonus;
    engine::Color ParticlesColorCommon, ParticlesColorRare, ParticlesColorVip;

    static UIBallsPanel* Shown();  // nullptr while it is closed
    static bool ComesBefore(const BallObj& a, const BallObj& b);

    void OnShow(int showBallId);  // -1: the list begins at its top
    void OnShow() override { OnShow(-1); }
    void OnHide() override;
    void SetupBallSectionFast() { SetupBallSection(0, -1); }
    void SetupCategoryDescription();
    void ShowPerkFeedback(const engine::Vector3& position, BallCategory category);
    void OnEquipBall();

    BallCategory GetSavedBallCategoryTab() const { return savedBallCategoryTab_; }
    void SetSavedBallCategortyTab(BallCategory category) { savedBallCategoryTab_ = category; }
    static int GetLastBallsScrollerActiveIdx(BallCategory) { return 0; }

    void Signal_OnBackRelease();
    void OnBackButtonAction() override { Signal_OnBackRelease(); }
    void Signal_OnShopBagRelease();
    void Signal_OnWantMoreBagsRelease() { Signal_OnShopBagRelease(); }
    void Signal_OnBallsBonusInfo();
    void Signal_OnBallsInfoRelease();

    int GetPriority() const override { return 100; }
    void OnPackageLoadInRAMEnded(const std::string&) override { OnEquipBall(); }
    void OnDisable() override;

private:
    void OnLeft() override;
    void OnSparksArrived() override;
    void SetupBallSection(float wait, int startBallId);
    engine::SceneObject* BonusOf(BallCategory category) const;

    engine::Ref<engine::SceneObject> grownBonus_;
    BallCategory savedBallCategoryTab_ = BallCategory::common;
    bool startRemoveMsgSent_ = false;
};
