#include "career/tiers/UITierItem.h"

#include <cmath>
#include <utility>

#include "app/packages/AssetBundleLoadOperation.h"
#include "app/packages/DownloadsManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/CareerStageData.h"
#include "career/map/CareerSnapsHandler.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Press.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/widgets/UIBar.h"

DESCRIBE(UITierItem) {
    FIELDS(IsForChallenge, button, anim, rootGo, infoRootGo, innerContent, comingSoonGo, LevelLockObject, tierSnap,
           tierLogo, titleBg, tfTitle, tfPrizeValue, tfTaxLabel, tfRulesLabel, tfRulesDescr, tfOnlineLabel,
           tfComingSoon, tfLocked, prizeBounceAnims);
    FIELDS(downloadingStuff, downloadingStuffError, iconLoadingImages, tfDownloadLabel, tfDownloadInfo, textLoading,
           downloadBar);
    FIELDS(prizeRoot, taxRootGO, onlineRootGO, specialPrizeRootGO, careerChallengeFlag, starsRootGO, starsContainerGO,
           starsDescriptionGO, tfStarBronzeDesc, tfStarSilverDesc, tfStarGoldDesc, tfStarsDescription, tfStageLabel,
           tfTaxValue, tfMedalsLabel, careerFlagImage);
    METHODS(Signal_OnPressed, Signal_OnInfoPressed, Signal_OnCloseInfoPressed, Signal_OnStarsInfoRelease,
            OnRefreshTiersDownloads, BtnsEnabled);
    type.Needs<engine::CanvasGroup>();
}

// A flip is two clips: up to the card's edge, and on from there with the other side.
static constexpr const char *kFlipOut = "tier_rot_to_infoes", *kFlipIn = "tier_rot_to_infoes2";

void UITierItem::OnCreate() {
    for (const char* clip : {kFlipOut, kFlipIn}) anim->Find(clip)->speed = 3.5f;
    Show(innerContent, true);
    Show(downloadingStuff, false);
    Show(downloadingStuffError, false);
}

void UITierItem::OnFrame() {
    if (!internalData_) return;
    if (!IsForCareer) {
        if (!imagesReady_) SetupTierImages();
        UpdateTierLockState();
        UpdateTierOnlineLabel();
        bool isLocked = LevelLockObject && LevelLockObject->IsActiveSelf();
        Get<engine::CanvasGroup>()->SetAlpha(internalData_->IsTierRedyOnDevice() || isLocked ? 1 : 0.7f);
    }
    if (toCheckPackage_ && iconLoadingImages) iconLoadingImages->Rotate({0, 0, -150 * TimeManager::deltaTime()});
    UpdateRotation();
}

// --- What it shows

void UITierItem::Setup(std::shared_ptr<TierData> data, engine::SceneObject* scrollerGO, bool isForCareer) {
    Show(innerContent, true);
    Show(downloadingStuff, false);
    Show(downloadingStuffError, false);
    tierRotState = TierRotState::Normal;
    haveToRestoreRot_ = false;
    anim->Stop();
    anim->Sample(kFlipOut, 0);
    ShowSide(false);
    internalData_ = std::move(data);
    tiersScroller_ = scrollerGO;
    IsForCareer = isForCareer;
    imagesReady_ = toCheckPackage_ = false;
    ShowText(tfDownloadInfo, Translate("menu_downloading"));
    if (!internalData_) return Show(rootGo, false);

    if (internalData_->IsComingSoonBlocked())
        ShowComingSoon();
    else
        ShowTier();
    if (isForCareer) ShowStage();
}

void UITierItem::ShowComingSoon() {
    Show(comingSoonGo, true);
    Show(rootGo, false);
    Show(LevelLockObject, false);
    ShowText(tfComingSoon, Translate("tier_comingsoon"));
    titleBg->SetColor({43 / 255.0f, 60 / 255.0f, 78 / 255.0f, 75 / 255.0f});
    tierSnap->SetColor({1, 1, 1, 0});
    imagesReady_ = true;
    Show(iconLoadingImages, false);
    Show(textLoading, false);
}

void UITierItem::ShowTier() {
    const TierData& tier = *internalData_;
    ShowDownload();
    Show(comingSoonGo, false);
    Show(rootGo, true);
    titleBg->SetColor(UIData::Get()->GetTierTitleColor(tier));
    tierSnap->SetColor({1, 1, 1, 1});
    ShowText(tfTitle, IsForChallenge || IsForCareer ? Translate("tier_item_title", tier.TierId)
                                                    : Translate(engine::Str("tier_item_title_long_", tier.TierId)));
    ShowText(tfPrizeValue, Translate("tier_prize", Vosk::Core::StringUtils::FormatGroupSeparator(tier.prize)));
    ShowText(tfTaxLabel, FeeText());
    UpdateTierOnlineLabel();
    SetupTierImages();
    ShowText(tfRulesLabel, Translate("tier_rules") + ": ");
    if (tier.gameplayType == GameplayTypes::TargetRace || tier.gameplayType == GameplayTypes::Penaltykick)
        ShowText(tfRulesDescr, Translate(tier.displayName + "_rules"));
    UpdateTierLockState();
}

int UITierItem::Fee() const {
    return IsForCareer ? careerStageData_->entryFee() : internalData_->entryFee;
}

std::string UITierItem::FeeText() const {
    return Translate("tier_fee") + ": " + Vosk::Core::StringUtils::FormatGroupSeparator(Fee());
}

bool UITierItem::IsTierShowingComingSoon() const {
    return internalData_ && (internalData_->IsComingSoonBlocked() || !internalData_->IsTierRedyOnDevice());
}

void UITierItem::SetBtnsEnabled(bool enabled) {
    btnsEnabled_ = enabled;
    for (engine::ClipPlayer* bounce : prizeBounceAnims) bounce->SetEnabled(enabled);
}

void UITierItem::UpdateTierOnlineLabel() {
    if (!tfOnlineLabel || !internalData_) return;
    const int players = IsTierShowingComingSoon() ? 0 : internalData_->GetTierDisplayPopulation();
    tfOnlineLabel->SetText(Translate("tier_players_online") + ": " +
                           Vosk::Core::StringUtils::FormatGroupSeparator(players));
}

void UITierItem::UpdateTierLockState() {
    if (!LevelLockObject || !internalData_ || IsForCareer || internalData_->IsComingSoonBlocked()) return;
    const bool hasLevel = PlayerData::Instance()->userData.Level() >= internalData_->levelLock;
    const bool isOpen = hasLevel && internalData_->IsTierRedyOnDevice();
    Show(LevelLockObject, !isOpen);
    button->interactable = isOpen;
    if (!isOpen)
        ShowText(tfLocked,
                 hasLevel ? Translate("tier_comingsoon") : Translate("unlocks_at_level", internalData_->levelLock));
}

// --- Downloads

// The download progress of the tier's stage, in per cent; nullopt when it isn't being downloaded.
static std::optional<int> DownloadPercent(const TierData& tier, bool onlyCurrent) {
    const DownloadsManager* downloads = DownloadsManager::Get();
    if (!downloads) return {};
    int stageId = 0;
    auto operation = downloads->GetCurrentDownloadOperation(stageId);
    if (!operation || ConfigurationManager::Instance()->GetTierName(stageId) != tier.stageName)
        operation = onlyCurrent ? nullptr : downloads->GetAssetBundleDownloadOperation(tier.stageName);
    if (!operation) return {};
    return engine::ToInt(std::ceil(operation->progress() * 100));
}

static constexpr int kUnknownPercent = 50;  // reported by a download that doesn't know its progress

void UITierItem::ShowDownload() {
    const std::optional<int> percent = DownloadPercent(*internalData_, false);
    if (!percent) return;
    if (downloadBar && *percent != kUnknownPercent) downloadBar->SetValue(*percent, 100);
    Show(innerContent, false);
    Show(downloadingStuff, true);
    ShowText(tfDownloadLabel, Translate("menu_downloading"));
}

void UITierItem::OnRefreshTiersDownloads() {
    const std::optional<int> percent = internalData_ ? DownloadPercent(*internalData_, true) : std::nullopt;
    if (!percent || *percent == kUnknownPercent) return;
    if (downloadBar) downloadBar->SetValue(*percent, 100);
    ShowText(tfDownloadLabel, engine::Str(Translate("menu_downloading"), ": ", *percent, "%"));
}

// The picture for the stage's own chapter, if there is one; else the general one.
static UIData::Picture SnapOfStage(const CareerStageData& stage) {
    const std::string local = engine::Str("CareerSnaps/", stage.infoImageId, "_", stage.chapterID);
    return engine::Sprite::Exists(local) ? engine::Sprite::Find(local)
                                         : UIData::Get()->GetTierSnapSprite(stage.infoImageId);
}

void UITierItem::SetupTierImages() {
    const UIData* pictures = UIData::Get();
    UIData::Picture snap =
        IsForCareer ? SnapOfStage(*careerStageData_) : pictures->GetTierSnapSprite(internalData_.get());
    UIData::Picture logo = snap && !IsForCareer ? pictures->GetTierLogoSprite(internalData_.get()) : nullptr;
    imagesReady_ = snap != nullptr;
    toCheckPackage_ = !imagesReady_;
    tierSnap->SetSprite(snap);
    Show(tierSnap, imagesReady_);
    if (tierLogo) tierLogo->SetSprite(logo);
    Show(tierLogo, logo != nullptr);
    Show(iconLoadingImages, !imagesReady_);
    Show(textLoading, !imagesReady_);
    if (imagesReady_) return;

    ShowText(textLoading, Translate(internalData_->IsTierRedyOnDevice() ? "menu_updating" : "menu_downloading"));
    if (CareerSnapsHandler* snaps = IsForCareer ? CareerSnapsHandler::Instance() : nullptr)
        snaps->LoadSpecific(careerStageData_->packageName, this);
}

// --- The flip to its other side

void UITierItem::Signal_OnInfoPressed() {
    if (btnsEnabled_ && tierRotState == TierRotState::Normal && Press()) StartRotToInfoes();
}

void UITierItem::Signal_OnCloseInfoPressed() {
    if (tierRotState == TierRotState::Infoes && Press(Gate::None)) StartRotToNormal();
}

void UITierItem::OnScrollerActualItemChanged() {
    if (tierRotState == TierRotState::Infoes) StartRotToNormal();
    if (tierRotState == TierRotState::RotatingToInfoes) haveToRestoreRot_ = true;
}

void UITierItem::StartRotToInfoes() {
    tierRotState = TierRotState::RotatingToInfoes;
    anim->Play(kFlipOut);
}

void UITierItem::StartRotToNormal() {
    tierRotState = TierRotState::RotatingToNormal;
    anim->Play(kFlipOut);
}

void UITierItem::UpdateRotation() {
    const bool toInfo = tierRotState == TierRotState::RotatingToInfoes;
    if (!toInfo && tierRotState != TierRotState::RotatingToNormal) return;
    auto hasEnded = [&](const char* clip) { return anim->IsPlaying(clip) && anim->Find(clip)->NormalizedTime() >= 1; };
    if (hasEnded(kFlipOut)) {
        anim->Play(kFlipIn);
        ShowSide(toInfo);
    } else if (hasEnded(kFlipIn)) {
        tierRotState = toInfo ? TierRotState::Infoes : TierRotState::Normal;
        if (std::exchange(haveToRestoreRot_, false) && toInfo) StartRotToNormal();
    }
}

// Completes a flip that was interrupted when the card was hidden.
void UITierItem::OnEnable() {
    const bool toInfo = tierRotState == TierRotState::RotatingToInfoes;
    if (!toInfo && tierRotState != TierRotState::RotatingToNormal) return;
    ShowSide(toInfo);
    tierRotState = toInfo ? TierRotState::Infoes : TierRotState::Normal;
    anim->Stop();
    anim->Sample(kFlipIn, 1);
}

void UITierItem::ShowSide(bool info) {
    Show(rootGo, !info);
    Show(button, !info);
    Show(infoRootGo, info);
}
