#pragma once
// The player's skills and their upgrades, two to a row, above his stats.
#include <memory>

#include "customization/balls/UICollectionPanel.h"
#include "engine/scene/PerRun.h"
#include "match/types.h"

class PlayerStatsIndicatorUI;
class UISkillItemsContainer;
struct Skill;
namespace engine {
class Button;
}

class UISkillsPanel : public UICollectionPanel {
public:
    static inline engine::PerRun<bool> NoEnterAnim, FromOpenBagPage;  // reset when the panel hides

    // Set by the scene
    engine::Ref<engine::SceneObject> SkillItemContainerPrefab, ScrollSection, PerkParticles_03;
    engine::Ref<engine::Button> btGet;
    engine::Ref<PlayerStatsIndicatorUI> statsIndicator;
    engine::Color ParticlesColor;

    bool upgradingStat = false;  // an upgrade is being shown
    std::shared_ptr<Skill> selectedSkill;

    static UISkillsPanel* Shown();  // nullptr while it is closed

    void OnShow(std::shared_ptr<Skill> skill);
    void OnShow() override { OnShow(nullptr); }
    void OnHide() override;
    void ShowPerkFeedback(const engine::Vector3& kPos, SkillTypes type);
    void OnPlayerDataReceived();
    void UpdateCurrencies() {}

    void Signal_OnBackRelease();
    void OnBackButtonAction() override { Signal_OnBackRelease(); }
    void Signal_OnShopBagRelease();
    void Signal_OnWantMoreRelease() { Signal_OnShopBagRelease(); }
    void Signal_OnInfoRelease();

    void OnDisable() override;

private:
    void OnEntered() override { TellPage("OnBigPanelAppeared"); }
    void OnLeft() override;
    void OnSparksArrived() override;
    void FillScroller();
    void ClosePopupInternal();
    void UpdateStats() const;

    std::vector<engine::Ref<UISkillItemsContainer>> scrollerItems_;
    engine::Ref<engine::SceneObject> grownRow_;
    bool startRemoveMsgSent_ = false;
};
