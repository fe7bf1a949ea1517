#include "customization/balls/UIBallsPanel.h"

#include <algorithm>
#include <tuple>

#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/balls/BallsManager.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/scrollers/ContentScrollerUI.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIBallsPanel, UICollectionPanel) {
    FIELDS(newScroller, standardBonus, premiumBonus, vipBonus, ParticlesColorCommon, ParticlesColorRare,
           ParticlesColorVip);
    METHODS(Signal_OnBackRelease, Signal_OnShopBagRelease, Signal_OnWantMoreBagsRelease, Signal_OnBallsBonusInfo,
            Signal_OnBallsInfoRelease);
    type.Method("OnShow", static_cast<void (Self::*)(int)>(&Self::OnShow));
}

UIBallsPanel* UIBallsPanel::Shown() {
    const UIScreen& panel = UIRoot::Instance()->ballsPanel;
    return panel.IsActive() ? panel.Object()->Get<UIBallsPanel>() : nullptr;
}

void UIBallsPanel::OnShow(int showBallId) {
    TakeOverHub("BallsPage");
    if (AppStateManager* states = AppStateManager::Get())
        states->OpenParenthesis("Balls").ChangeState(StateManagement::State::Customize_Balls);
    ShowText(tfTitle, Translate("menu_balls"));
    ShowText(tfBannerDescr, Translate("balls_get_it"));
    for (engine::SceneObject* bonus : {standardBonus.Get(), premiumBonus.Get(), vipBonus.Get()})
        Show(bonus->FindChild("Glow"), false);
    SetupCategoryDescription();
    startRemoveMsgSent_ = false;
    Enter();
    SetupBallSection(0.2f, showBallId);
    TellPage("OnBallsPanelAppeared");
}

bool UIBallsPanel::ComesBefore(const BallObj& a, const BallObj& b) {
    auto rank = [](const BallObj& ball) {
        return std::tuple(ball.IsOwned(), ball.IsOwned() ? ball.getStatsSum() : 0, ball.BallData->category, ball.Level);
    };
    return rank(a) > rank(b);
}

void UIBallsPanel::SetupBallSection(float wait, int startBallId) {
    BallsManager::Balls balls = BallsManager::Get()->GetBallList();
    std::ranges::stable_sort(balls, [](const auto& a, const auto& b) { return ComesBefore(*a, *b); });
    const auto start = std::ranges::find(balls, startBallId, &BallObj::ID);
    newScroller->Setup(balls, start != balls.end() ? *start : nullptr, wait);
    if (auto* downloads = CustomizationDownloadsManager::Get(); !downloads->IsSubscribed(this))
        downloads->Subscribe(this);
}

void UIBallsPanel::OnEquipBall() {
    newScroller->UpdateAllChildren();
}

// --- Bonuses

engine::SceneObject* UIBallsPanel::BonusOf(BallCategory category) const {
    return category == BallCategory::common    ? standardBonus
           : category == BallCategory::premium ? premiumBonus
                                               : vipBonus;
}

void UIBallsPanel::SetupCategoryDescription() {
    const BallsBonuses& bonuses = *BallsBonuses::Get();
    for (BallCategory category : {BallCategory::common, BallCategory::premium, BallCategory::vip}) {
        const engine::SceneObject& bonus = *BonusOf(category);
        bonus.FindChild("Icon")->Get<engine::UIImage>()->SetSprite(bonuses.GetBallCategoryBonusSprite(category));
        ShowText(bonus.FindChild("Value")->Get<engine::Text>(),
                 bonuses.GetBallCategoryBonusTexts(category).value_or(BallBonusTexts{}).perk);
    }
}

void UIBallsPanel::ShowPerkFeedback(const engine::Vector3& position, BallCategory category) {
    engine::SceneObject* bonus = BonusOf(category);
    const engine::Color& color = category == BallCategory::common    ? ParticlesColorCommon
                                 : category == BallCategory::premium ? ParticlesColorRare
                                                                     : ParticlesColorVip;
    if (!SendSparks(position, bonus->FindChild("Icon"), color)) return;
    grownBonus_ = bonus;
    Show(bonus->FindChild("Glow"), false);
}

void UIBallsPanel::OnSparksArrived() {
    grownBonus_->FindChild("Value")->Get<engine::ClipPlayer>()->Play();
    Show(grownBonus_->FindChild("Glow"), true);
}

// --- Buttons

void UIBallsPanel::Signal_OnShopBagRelease() {
    if (!Press()) return;
    *UIShopPopup::gotoBags = *UIShopPopup::FromBallsPanel = *UIShopPopup::backToBallsPanel = true;
    menus::OpenShop(false, "Bags");
}

void UIBallsPanel::Signal_OnBallsBonusInfo() {
    if (!entering && Press()) UIRoot::Instance()->ShowBallsBonusPanel();
}

void UIBallsPanel::Signal_OnBallsInfoRelease() {
    if (!entering && Press()) UIRoot::Instance()->ShowInfoBallsPanel();
}

void UIBallsPanel::Signal_OnBackRelease() {
    if (entering || !Press()) return;
    UISound::Panel();
    TellPage("OnStartRemoveShopPopup");
    startRemoveMsgSent_ = true;
    Close();
}

void UIBallsPanel::OnLeft() {
    if (AppStateManager* states = AppStateManager::Get()) states->CloseParenthesis("Balls");
    UIRoot::Instance()->RemoveBallsPanel();
}

void UIBallsPanel::OnHide() {
    Show(PerkFeedback, false);
    if (!startRemoveMsgSent_) TellPage("OnStartRemoveBallsPanel");
    TellPage("OnBallsPanelRemoved");
    ReturnToHub();
    newScroller->DisableAllChildren();
}

void UIBallsPanel::OnDisable() {
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Unsubscribe(this);
}
