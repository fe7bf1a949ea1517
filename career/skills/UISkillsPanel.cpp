#include "career/skills/UISkillsPanel.h"

#include <algorithm>

#include "app/Translate.h"
#include "career/skills/UISkillItem.h"
#include "career/skills/UISkillItemsContainer.h"
#include "economy/balls/PlayerStatsIndicatorUI.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "match/skills/SkillsManager.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIHubPage.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UISkillsPanel, UICollectionPanel) {
    FIELDS(SkillItemContainerPrefab, ScrollSection, PerkParticles_03, btGet, statsIndicator, ParticlesColor,
           upgradingStat);
    METHODS(OnPlayerDataReceived, Signal_OnBackRelease, Signal_OnShopBagRelease, Signal_OnWantMoreRelease,
            Signal_OnInfoRelease);
    type.Method("OnShow", static_cast<void (Self::*)(std::shared_ptr<Skill>)>(&Self::OnShow));
}

UISkillsPanel* UISkillsPanel::Shown() {
    const UIScreen& panel = UIRoot::Instance()->skillsPanel;
    return panel.IsActive() ? panel.Object()->Get<UISkillsPanel>() : nullptr;
}

void UISkillsPanel::OnShow(std::shared_ptr<Skill> skill) {
    selectedSkill = std::move(skill);
    upgradingStat = startRemoveMsgSent_ = false;
    TakeOverHub("SkillsPage");
    ShowText(tfTitle, Translate("skills_title"));
    ShowText(tfBannerDescr, Translate("skills_get_it"));
    btGet->interactable = menus::IsOnline();
    Show(PerkParticles_03, false);
    TellPage("OnBigPanelAppearing");
    if (*NoEnterAnim)
        EnterAtOnce();
    else
        Enter();
    FillScroller();
    statsIndicator->LocalizeTexts();
    UpdateStats();
}

void UISkillsPanel::FillScroller() {
    const SkillsManager& skills = *SkillsManager::Get();
    std::vector<SkillTypes> types = skills.GetSkillsTypesList();
    std::erase(types, SkillTypes::TOTAL_SKILLS);
    std::ranges::stable_sort(types, {},
                             [&](SkillTypes type) { return skills.GetSkillByType(type)->skillData->sortingOrder; });
    for (size_t i = 0; i < types.size(); i += 2) {
        if (scrollerItems_.size() <= i / 2) {
            engine::SceneObject* made = engine::World::Clone(*SkillItemContainerPrefab, ScrollSection);
            made->SetName(engine::Str("item", i + 1));
            scrollerItems_.emplace_back(made->Get<UISkillItemsContainer>());
        }
        const UISkillItemsContainer& row = *scrollerItems_[i / 2];
        row.skillItem1->Setup({false, types[i]}, false);
        Show(row.skillItem2, i + 1 < types.size());
        if (i + 1 < types.size()) row.skillItem2->Setup({false, types[i + 1]}, false);
    }
}

void UISkillsPanel::UpdateStats() const {
    statsIndicator->UpdateSkillsValues();
    if (const auto& hub = UIRoot::Instance()->HubPage; hub.IsActive()) hub->statsIndicator->UpdateSkillsValues();
}

void UISkillsPanel::OnPlayerDataReceived() {
    if (UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar()) bar->UpdateInterface();
}

void UISkillsPanel::ShowPerkFeedback(const engine::Vector3& kPos, SkillTypes type) {
    engine::SceneObject* row = type == SkillTypes::POWER      ? statsIndicator->power
                               : type == SkillTypes::ACCURACY ? statsIndicator->accuracy
                               : type == SkillTypes::CURVE    ? statsIndicator->curve
                                                              : statsIndicator->goalkeep;
    if (SendSparks(kPos, statsIndicator->GetLastFreeItem(row, static_cast<int>(type)), ParticlesColor))
        grownRow_ = row;
    else
        UpdateStats();  // the sparks of another skill are still flying
}

void UISkillsPanel::OnSparksArrived() {
    if (auto* name = grownRow_->FindChild("name")->Get<engine::ClipPlayer>()) name->Play();
    PerkParticles_03->SetPosition(PerkFeedback->Position());
    ShowAnew(PerkParticles_03);
    UpdateStats();
}

// --- Buttons

void UISkillsPanel::Signal_OnShopBagRelease() {
    if (upgradingStat || !Press()) return;
    *UIShopPopup::gotoBags = *UIShopPopup::FromSkillsPanel = *UIShopPopup::backToSkillsPanel = true;
    if (*FromOpenBagPage) *UIShopPopup::BagDiscountEnabled = true;
    menus::OpenShop(false, "Bags");
}

void UISkillsPanel::Signal_OnInfoRelease() {
    if (!upgradingStat && Press()) UIRoot::Instance()->ShowInfoSkillsPanel(false);
}

void UISkillsPanel::Signal_OnBackRelease() {
    if (!Press()) return;
    upgradingStat = false;
    ClosePopupInternal();
}

void UISkillsPanel::ClosePopupInternal() {
    if (!Close()) return;
    startRemoveMsgSent_ = true;
    TellPage("OnStartRemoveBigPanel");
    UISound::Panel();
}

void UISkillsPanel::OnLeft() {
    UIRoot::Instance()->RemoveSkillsPanel();
    if (UIRoot::Instance()->CustomizePage.IsActive()) TellPage("OnStartRemoveShopPopup");
}

void UISkillsPanel::OnHide() {
    Show(PerkFeedback, false);
    *NoEnterAnim = *FromOpenBagPage = false;
    UIRoot::Instance()->RemoveInfoSkillsPanel();
    ReturnToHub();
    UpdateStats();
}

void UISkillsPanel::OnDisable() {
    if (engine::World::IsQuitting()) return;
    if (!startRemoveMsgSent_) TellPage("OnStartRemoveBigPanel");
    TellPage("OnBigPanelRemoved");
}
