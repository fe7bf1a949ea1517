#include "career/skills/UISkillItem.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "career/skills/UISkillsPanel.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/skills/SkillsManager.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "ui/shell/FooterManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UISkillItem, UIUpgradeCard) {
    FIELDS(titleBG, SelectedFeedback);
    METHODS(IsAnimating, Signal_OnSkillUpgradeRelease, Signal_OnInfoStatRelease);
}

UICardBar::Count UISkillItem::CountOf(const Skill& skill, bool usePrevExp) {
    return {skill.getQuantity(usePrevExp), skill.getQuantityForTheNextLevel(),
            skill.Level >= skill.skillData->MaxLevel()};
}

bool UISkillItem::IsWaitingForAnswer() const {
    return SkillsManager::Get()->waitingUpdateData;
}

void UISkillItem::Setup(UISkillItemData data, bool usePrevExp) {
    skillItemData = data;
    currSkill = SkillsManager::Get()->GetSkillByType(data.skillType);
    hasUpdated = !usePrevExp;
    StopAllRoutines();
    addingExp = false;
    ResetEffects();
    SetupStatus(usePrevExp);
}

void UISkillItem::SetupStatus(bool usePrevExp) {
    if (!currSkill || !currSkill->skillData) return;
    const SkillData& data = *currSkill->skillData;
    icoImage->SetSprite(data.SkillIcon());
    ShowText(tfName, data.SkillTitle());
    ShowNumber(tfLevel, Level());
    titleBG->SetColor(data.SkillColor.WithAlpha(0.8f));
    const UICardBar::Count count = CountOf(*currSkill, usePrevExp);
    bar->Show(count, data.SkillColor);
    ToggleUpgradeUi(count.have >= count.need && !count.isMax && !usePrevExp);
}

void UISkillItem::ToggleUpgradeUi(bool canUpgrade) {
    Show(SelectedFeedback, canUpgrade);
    ShowUpgradeButton(canUpgrade, true);
    if (!canUpgrade) return;
    ShowPrice(currSkill->CostType(), currSkill->UpgradeCost());
    canUpgradeButton = true;
}

void UISkillItem::Signal_OnInfoStatRelease() {
    UISound::Click();
    UIRoot::Instance()->ShowInfoSingleStatPanel(currSkill);
}

void UISkillItem::Signal_OnSkillUpgradeRelease() {
    if (!currSkill || currSkill->IsUpgrading || !MayUpgrade(false)) return;
    const UICardBar::Count count = CountOf(*currSkill, false);
    const int price = currSkill->UpgradeCost();
    const CurrencyType currency = currSkill->CostType();
    if (count.isMax || !PressUpgrade(currency, price)) return;
    if (count.have >= count.need) {
        currSkill->IsUpgrading = true;
        SkillsManager::Get()->SendUpgradeSkill(currSkill->skillData->QuantityId);
        if (auto* analytics = VazizoAnalyticsEvents::Instance())
            analytics->OnUpgradeStat(currSkill->ID, currency == CurrencyType::HardCurrency, price);
    }
    FooterManager::Instance()->RequestUpdate();
    StartRoutine(UpgradingStat());
}

engine::Routine UISkillItem::UpgradingStat() {
    const engine::Ref<UISkillsPanel> panel = UISkillsPanel::Shown();
    if (panel) panel->upgradingStat = true;
    Show(SelectedFeedback, false);
    co_await EmptyBar(0.25f, 0.4f);
    if (panel) panel->ShowPerkFeedback(bar->expCircle->Owner().Position(), currSkill->Type);
    co_await RaiseLevel();
    co_await AwaitAnswer();
    const UICardBar::Count count = CountOf(*currSkill, false);
    co_await bar->Refill(count, currSkill->skillData->SkillColor);
    if (!count.isMax && count.have > count.need) {
        co_await engine::RealSeconds(0.05);
        CameraManager::Instance()->shake()->RandomShake(0.002f, 5, 0.25f);
        co_await engine::RealSeconds(0.35);
    }
    SetupStatus(false);
    if (panel) panel->upgradingStat = false;
    Show(upgradeFX, false);
    canUpgradeButton = true;
}

void UISkillItem::AnimateExpFromPrevToCurrent() {
    if (currSkill) StartRoutine(AddExp());
}

engine::Routine UISkillItem::AddExp() {
    const UICardBar::Count count = CountOf(*currSkill, false);
    if (!count.isMax) {
        addingExp = true;
        bar->Show(CountOf(*currSkill, true), currSkill->skillData->SkillColor);
        co_await bar->CountUp(count.have, true);
        if (count.have > count.need) co_await engine::Seconds(0.35);
    }
    hasUpdated = true;
    SetupStatus(false);
    addingExp = false;
}
