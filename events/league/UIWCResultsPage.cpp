#include "events/league/UIWCResultsPage.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "engine/animation/Animator.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UIImage.h"
#include "events/EventWidgets.h"
#include "events/league/WclManager.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "protocol/leaderboard_country_entry.h"
#include "protocol/leaderboard_entry.h"
#include "social/friends/AvatarAddress.h"
#include "ui/layout/UICustomVerticalGroup.h"
#include "ui/motion/UIElasticInAndOut.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIManager.h"
#include "ui/UISound.h"

DESCRIBE_RECORD(UIWCResultsPage::CountryColors) {
    FIELDS(countryCode, colors);
}

DESCRIBE(UIWCResultsPage, UIMenuPage) {
    FIELDS(anim, verticalGroup, panelSlide, backButtonSlide, root, loading, topSpacer, logoContainer,
           smallLogoContainer, fireworksPlaceholder, eventName, endLabel, logoBgs, logo, smallLogo, bannerImage);
    FIELDS(countryColors, userAvatar, userFlag, countryName, countryRank, userRank, userPoints, loadingAvatar,
           contribution, noContribution);
    METHODS(ConfigureWithoutCollect, DisableAll, ActivateAll);
}

// --- The event

void UIWCResultsPage::PlayEntrance() const {
    anim->Play("Starting", 0, 0);
    GameAudioManager::Instance()->PlaySoundDelayed("menu_big_panel_close", 0.2f);
    Show(UIBackgroundController::Instance()->logoCanvasGroup, false);
}

void UIWCResultsPage::ShowEvent() {
    eventName->SetText(visibleEvent ? Translate(visibleEvent->nameId) : "");
    const std::string package = league::PackageOf(league::EndedOrActiveEvent());
    if (const auto data = league::ExtraDataFor(this, package, league::Load::Download)) ShowExtraData(data);
    events::ShowPurse(currencyBarPlaceholder);
}

void UIWCResultsPage::ApplyDesign(const SpecialEventDataSO& design) {
    for (const Image& background : logoBgs) background->SetColor(design.LogoBgColor);
    events::ColorTitles(design, {eventName});
    events::ColorTexts(design, {endLabel});
}

void UIWCResultsPage::OnExtraDataLoaded(const std::string& packageName, league::ExtraData data) {
    if (packageName != ExpectedPackage()) return;
    ShowExtraData(data);
    league::StopListening(this);
}

void UIWCResultsPage::ShowExtraData(const league::ExtraData& data) {
    logo->SetSprite(data->cupSprite);
    smallLogo->SetSprite(data->cupSprite);
    bannerImage->SetSprite(data->banner);
    endLabel->SetText(league::TextOf(*data, "has_ended_text"));
}

// --- The player

void UIWCResultsPage::SetupUser() {
    const AvatarAddress address = AvatarAddress::OfSelf();
    avatarUrl_ = address.url;
    Show(loadingAvatar, true);
    league::ShowAvatar(userAvatar, nullptr);
    address.RequestFor(this);

    WclManager& manager = *WclManager::Get();
    const std::string country = manager.userCountry().country_code.value_or("");
    const auto rankText = [](uint32_t rank) { return rank > 0 ? engine::Str("#", rank) : "–"; };
    league::ShowFlag(userFlag, country);
    ShowText(countryName, league::CountryName(country));
    ShowText(countryRank, rankText(manager.userCountry().rank));
    ShowText(userRank, rankText(manager.userData().rank));
    const uint64_t points = manager.userData().winnings;
    ShowText(userPoints, engine::Str(points));
    Show(contribution, points != 0);
    Show(noContribution, points == 0);
}

void UIWCResultsPage::OnAvatarReceived(const league::Picture& sprite, const std::string& url) {
    if (url != avatarUrl_) return;
    league::ShowAvatar(userAvatar, sprite);
    Show(loadingAvatar, false);
}

// --- Layout

void UIWCResultsPage::ShowContent(bool shown) const {
    Show(root, shown);
    Show(loading, !shown);
}

void UIWCResultsPage::ShowLargeLogo(bool large) const {
    Show(logoContainer, large);
    Show(topSpacer, large);
    Show(smallLogoContainer, !large);
    verticalGroup->RefreshLayout();
}

void UIWCResultsPage::ConfigureWithoutCollect() {
    ShowLargeLogo(false);
    backButtonSlide->StartAnimation();
}

void UIWCResultsPage::Slide(bool out, bool thenIn) const {
    panelSlide->StopAnimation();
    panelSlide->movementOut = out;
    panelSlide->outThenIn = thenIn;
    panelSlide->StartAnimation();
}

void UIWCResultsPage::GoHome(ISpecialEventStateListener* cupListener) {
    if (visibleEvent) SpecialEventsManager::Get()->RemoveCupRamData(visibleEvent->id, cupListener);
    UIBackgroundController::Instance()->SetStandardMaterial();
    UISound::Click();
    UIManager::Get()->GoToPage("MainPage");
    GameManager::Instance()->OnChangingToPage("MainPage");
}

// --- Confetti

engine::ParticleSystem* UIWCResultsPage::PlayEffect(const engine::SceneObject* effect, engine::SceneObject* placeholder,
                                                    const engine::ParticleColor* color) {
    if (!effect || !effect->Get<engine::ParticleSystem>()) return nullptr;
    auto* particles = engine::World::Clone(*effect, placeholder)->Get<engine::ParticleSystem>();
    if (color) particles->startColor = *color;
    Show(particles, true);
    particles->Play();
    return particles;
}

void UIWCResultsPage::RemoveEffect(engine::Ref<engine::ParticleSystem>& effect) {
    if (effect) effect->Owner().Destroy();
    effect = nullptr;
}

const engine::ParticleColor* UIWCResultsPage::WinnerColors() const {
    if (countryColors.empty()) return nullptr;
    const auto own = std::ranges::find(countryColors, winningCountry_, &CountryColors::countryCode);
    return &(own == countryColors.end() ? countryColors.front() : *own).colors;
}
