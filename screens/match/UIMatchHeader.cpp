#include "screens/match/UIMatchHeader.h"

#include "app/Translate.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "core/TimeManager.h"
#include "engine/base/Text.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "screens/match/MatchFacts.h"
#include "stage/personalization/StadiumConfiguration.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIMatchHeader) {
    FIELDS(tierPanelRoot, tierImageName, tierImageCareer, tierImageBgLeft, tierImageBgRight, tfName);
    FIELDS(tierPanelForEventsRoot, eventImageLogo, eventImageBgLeft, eventImageBgRight, particleEventPlaceholder);
    FIELDS(wcSprite, effectRadiusOnWideScreens);
}

void UIMatchHeader::Show(std::shared_ptr<const TierData> tier) {
    tier_ = std::move(tier);
    const bool isEvent = MatchFacts::Event() != nullptr;
    ::Show(tierPanelRoot, !isEvent);
    ::Show(tierPanelForEventsRoot, isEvent);
    SetupTierLogo();
}

void UIMatchHeader::Hide() {
    tier_ = nullptr;
    ::Show(tierPanelRoot, false);
    ::Show(tierPanelForEventsRoot, false);
    HideEventParticles();
}

void UIMatchHeader::SetupTierLogo() {
    imagesReady_ = MatchFacts::Stage() ? SetupChapter() : MatchFacts::Event() ? SetupEvent() : SetupLeague();
    imagesReadyTime_ = TimeManager::time();
}

void UIMatchHeader::OnFrame() {
    constexpr float kRetryInterval = 0.2f;
    if (tier_ && !imagesReady_ && TimeManager::time() - imagesReadyTime_ > kRetryInterval) SetupTierLogo();
}

void UIMatchHeader::SetTierColor(const engine::Color& color) {
    tierImageBgLeft->SetColor(color);
    tierImageBgRight->SetColor(color);
}

bool UIMatchHeader::SetupLeague() {
    const UIData::Picture logo = UIData::Get()->GetTierLogoSprite(tier_.get());
    tierImageName->SetSprite(logo);
    ::Show(tierImageName, logo != nullptr);
    ::Show(tierImageCareer, false);
    SetTierColor(UIData::Get()->GetTierTitleColor(*tier_));
    ShowText(tfName, tier_->TierId > 0 ? Translate(engine::Str("tier_item_title_long_", tier_->TierId)) : "");
    return logo != nullptr;
}

bool UIMatchHeader::SetupChapter() {
    const CareerStageData& stage = *MatchFacts::Stage();
    const auto chapter = CareerManager::Instance()->GetChapterUIData(stage.chapterID);
    const auto stadium =
        chapter ? StadiumPersonalization::Get()->GetCareerStadiumConfiguration(chapter->configurationId) : nullptr;
    const bool hasFlag = stadium && stadium->smallFlagTexture;
    ::Show(tierImageName, false);
    ::Show(tierImageCareer, hasFlag);
    ::Show(tierImageCareer->Owner().FindChild("flag"), stage.stageType == CareerStageTypes::single);
    tierImageCareer->SetTexture(hasFlag ? stadium->smallFlagTexture : nullptr);
    if (!hasFlag) return false;
    tierImageCareer->SetUvRect(stadium->flagUiUv);
    SetTierColor(chapter->tierLogoColor);
    ShowText(tfName, Translate(chapter->TextUiId));
    return true;
}

bool UIMatchHeader::SetupEvent() {
    const auto event = MatchFacts::Event();
    const auto design = SpecialEventsManager::Get()->GetEventRamData(event->thisEventId);
    if (!design) return false;

    HideEventParticles();
    if (design->eventUIEffect && particleEventPlaceholder) {
        eventParticleEffect_ =
            engine::World::Clone(*design->eventUIEffect, particleEventPlaceholder)->Get<engine::ParticleSystem>();
        const engine::Vector2 screen = engine::Screen::Size();
        if (effectRadiusOnWideScreens > 0 && screen.y < 2 * screen.x)
            eventParticleEffect_->radius = effectRadiusOnWideScreens;
        eventParticleEffect_->Play();
    }

    const std::string& tag = event->thisEvent->customEventTag;
    UIData::Picture logo = tag == "world_group_phase" || tag == "world_final_phase" ? wcSprite : design->Logo;
    if (const UIData::Picture cup = tag == "world_cup" ? UIData::Get()->GetSpecialEventCupIcon() : nullptr) logo = cup;
    eventImageLogo->SetSprite(logo);
    ::Show(eventImageLogo, logo != nullptr);
    eventImageBgLeft->SetColor(design->LogoBgColor);
    eventImageBgRight->SetColor(design->LogoBgColor);
    return true;
}

void UIMatchHeader::HideEventParticles() {
    PauseEventParticles();
    if (eventParticleEffect_) eventParticleEffect_->Owner().Destroy();
    eventParticleEffect_ = nullptr;
}

void UIMatchHeader::PauseEventParticles() {
    if (!eventParticleEffect_) return;
    eventParticleEffect_->Stop();
    eventParticleEffect_->Clear();
}

void UIMatchHeader::ResumeEventParticles() {
    if (!eventParticleEffect_) return;
    eventParticleEffect_->prewarm = false;
    eventParticleEffect_->Play();
}
