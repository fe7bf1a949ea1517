#include "career/map/UICareer3DPage.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "career/CareerChapterData.h"
#include "career/CareerStageData.h"
#include "career/lives/CareerHealthBarHandler.h"
#include "career/map/Career3DManager.h"
#include "career/map/Career3DStadiumHandler.h"
#include "career/map/UIFriendsGroup.h"
#include "career/map/UIPlayerLabel.h"
#include "career/overlay/Career3DProgressBar.h"
#include "career/overlay/CareerTextAnimator.h"
#include "career/overlay/ChapterTitleLabel.h"
#include "career/overlay/UICareerFriend.h"
#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Sound.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "net/ServerConnection.h"
#include "progression/achievements/career.h"
#include "screens/menu/main/MenuActions.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/dialogs/UILoader.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/text/AnimatedTextUpdater.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;
using CareerPage = UICareer3DPage;

DESCRIBE(UICareer3DPage, UIMenuPage) {
    FIELDS(anim, progressBar, MedalsCounterText, healthBarAnchor, friendsAboveUi, friendsBellowUi);
    FIELDS(FullscreenPanel, stageTextAnimator, completedTextAnimator, completedTextCanvasGroup, FxPrefab,
           fxPlaceHolder);
    METHODS(Signal_OnBackRelease, ResetViewOnPlayer, MapTakesTaps, OnPlayerAvatarReceived, OnConnectionToServerDone);
    METHODS(OnShopPopupAppearing, OnShopPopupAppeared, OnShopPopupRemoved, OnSoftCurrencyPlusRelease,
            OnHardCurrencyPlusRelease);
}

static void UpdateLivesBar(bool enabled) {
    if (CareerHealthBarHandler* lives = UIRoot::Instance()->careerHealthUI) lives->EnableHealthUpdate(enabled);
}

// Where a chapter lies on the progress bar.
static float PlaceOnBar(int keyPositionId) {
    return Career3DManager::Get()->quantizedDragMovementHandler->GetAbsoluteNormalizedDragPosition(keyPositionId);
}

// `canTap` isn't enough: the map sets it when it stops moving, and a window may have opened over it meanwhile.
bool CareerPage::CanTap() {
    const UIRoot& menus = *UIRoot::Instance();
    const bool isCovered = UIManager::Get()->FrontPopup() || UILoader::IsActive() ||
                           (menus.GetFrontPanel(true) && !GameManager::Instance()->CanIgnorePanel());
    return *canTap && !isCovered && menus.Career3DPage.IsActive();
}

void CareerPage::PageInitialize() {
    Career3DManager* map = Career3DManager::Get();
    QuantizedDragMovementHandler* drag = map->quantizedDragMovementHandler;
    const Ref<Career3DProgressBar> bar = progressBar;
    map->OnPlayerLabelSetted.Add([map, bar](int /*stageId*/, int chapterId) {
        if (const int view = map->career3DStadiumHandler->GetStadiumDragIdx(chapterId); view >= 0)
            bar->SetFillPercentage(PlaceOnBar(view));
    });
    drag->SetCustomInteractionEnabledEvaluation(CanTap);
    drag->OnDragBegin.Add(bar.Get(), &Career3DProgressBar::Show);
    drag->OnMovementEnded.Add(bar.Get(), &Career3DProgressBar::Hide);
    drag->OnPositionChanged.Add(
        [drag, bar](const Vector3&) { bar->SetNormalizedPosition(drag->GetAbsoluteNormalizedDragPosition()); });
    ServerConnection::Instance()->Subscribe(this);
}

void CareerPage::OnEnd() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Unsubscribe(this);
}

// ---- Showing and hiding

void CareerPage::Signal_OnShow() {
    if (!std::exchange(pageInitialized_, true)) PageInitialize();
    careerAvailable_ = backButtonPressed = false;
    firstUpdate_ = true;
    if (UIManager::Get()->PreviousPageName() == "IngamePage") GameManager::Instance()->SetupForOffgame(true, false);
    UIMenuPage::Signal_OnShow();
    HideFinalText();
    for (auto* title : Owner().GetAllBelow<ChapterTitleLabel>(true)) title->Initialize(this);

    CareerManager* progress = CareerManager::Instance();
    MedalsCounterText->SetIntegerCounter(shownMedals_ = progress->GetPlayerStars());
    if (CareerHealthBarHandler* lives = UIRoot::Instance()->careerHealthUI) {
        lives->Attach(healthBarAnchor, 5, 0, 0);
        lives->Reset();
    }
    UpdateLivesBar(true);

    if (*GameManager::isInCareerMode) {
        const bool isOutOfLives =
            !progress->IsInfiniteMatchesActive() && progress->Health < (*LifeLostQuitting ? 2 : 1);
        ShowCareer();
        if (isOutOfLives)
            UIRoot::Instance()->ShowCareerRefillPanel(true);  // last; otherwise the map would take taps through it
    } else if (Career3DManager::Get()->StartCareer()) {
        ShowCareer();
    }

    UpdateFriendsAboveAndBelow();
    const ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (network && network->IsLoggedIn() && progress->FriendsLabelsEnabled)
        progress->MakeCareerFriendsProgressRequest();
}

void CareerPage::ShowCareer() {
    Career3DManager* map = Career3DManager::Get();
    career::SendCareerAchievementEvent("CareerUpdate");
    map->OnShowCareer(*FromReward);
    anim->SetBool("entering", true);
    if (std::exchange(*NoEnterAnim, false))
        anim->Play("MainPageEnter", 0, 1);
    else
        anim->Play("MainPageStart", 0, 0);
    if (*FromReward) map->OnUpdateCareer(true);
    careerAvailable_ = true;
    VazizoAnalyticsEvents::Instance()->OnUICareerPageEnter();
}

void CareerPage::Signal_OnHide() {
    careerAvailable_ = *LifeLostQuitting = *FromReward = false;
    Career3DManager::Get()->OnHideCareer();
    if (backButtonPressed) {
        Career3DManager::Get()->EndCareer(false);
        UpdateLivesBar(false);
    }
    GameAudioManager::Instance()->StopSound("menu_career_unlocked");
    *UIFriendsGroup::currentOpened = -1;
}

void CareerPage::OnDisable() {  // brings back the music that the celebration has faded out; also under the shop
    if (GameAudioManager* audio = GameAudioManager::Get(); audio && finalText_.IsRunning())
        audio->FadeInMusic("interface", 0.4f, GameAudioManager::STANDARD_MUSIC_VOLUME);
}

void CareerPage::Signal_OnBackRelease() {
    if (UIRoot::Instance()->careerTierPanel.IsActive() || !Press()) return;
    backButtonPressed = true;
    GoToPageInternal("MainPage");
}

void CareerPage::OnLeaving(const std::string&) {
    anim->SetBool("entering", false);
}

bool CareerPage::HasLeft() const {
    return !careerAvailable_ || anim->Current().Is("MainPageStart");  // without waiting for a map that isn't loaded yet
}

// ---- While it shows

void CareerPage::OnSizeChanged() {
    if (Career3DManager* map = Career3DManager::Instance()) map->FitCamera();
}

void CareerPage::OnFrame() {
    if (!careerAvailable_) {
        GoToPendingPage();
        return;
    }
    if (auto chapter = GetCurrentVisualizedChapter(); chapter && chapter != currentChapter_) {
        currentChapter_ = std::move(chapter);
        UpdateFriendsAboveAndBelow();
    }
    if (std::exchange(firstUpdate_, false)) OnFirstUpdate();
    if (const int medals = CareerManager::Instance()->GetPlayerStars(); medals != shownMedals_)
        MedalsCounterText->AnimateIntegerCounter(shownMedals_ = medals);
    if (IsLeaving())
        GoToPendingPage();
    else
        GameManager::Instance()->CheckFirstSessionGift();
}

void CareerPage::OnFirstUpdate() {
    UILoader::Get()->LoadingEnd();
    if (std::exchange(*fromMain, false) && TimeManager::time() > crowdSoundEnd_) {
        constexpr float kDelay = 0.3f;
        GameAudioManager* audio = GameAudioManager::Instance();
        audio->PlaySoundDelayed("menu_career_crowd", 0.4f, kDelay);  // quietly, because the map is opened often
        if (const Sound* crowd = audio->GetAudioClip("menu_career_crowd"))
            crowdSoundEnd_ = TimeManager::time() + crowd->Length() + kDelay;
    }

    const Career3DStadiumHandler& stadiums = *Career3DManager::Get()->career3DStadiumHandler;
    std::vector<float> points;
    for (int id : stadiums.GetAllStadiumsIds()) points.push_back(PlaceOnBar(stadiums.GetStadiumDragIdx(id)));
    progressBar->SetupPoints(points);
}

std::shared_ptr<CareerChapterUiData> CareerPage::GetCurrentVisualizedChapter() const {
    const std::optional<int> id = Career3DManager::Get()->GetCurrentVisualizedChapter();
    return id ? CareerManager::Instance()->GetChapterUIData(*id) : nullptr;
}

static void ShowFriendsInRow(const std::vector<Ref<UICareerFriend>>& row, const CareerManager::Friends& nearestFirst) {
    for (size_t i = 0; i < row.size(); ++i) {
        if (i < nearestFirst.size())
            row[i]->Setup(nearestFirst[i]);
        else
            Show(row[i], false);
    }
}

void CareerPage::UpdateFriendsAboveAndBelow() {
    const CareerManager* progress = CareerManager::Instance();
    const auto chapter = currentChapter_ ? progress->GetChapterData(currentChapter_->ID) : nullptr;
    if (!chapter || chapter->stages.empty()) return;
    const CareerManager::Friends above = progress->GetFriendsAbove(chapter->stages.back()->ID, -1);
    ShowFriendsInRow(friendsAboveUi, {above.rbegin(), above.rend()});
    ShowFriendsInRow(friendsBellowUi, progress->GetFriendsBelow(chapter->stages.front()->ID, -1));
}

void CareerPage::ResetViewOnPlayer() {
    if (!CanTap()) return;
    progressBar->Show();
    progressBar->Hide();
    Career3DManager::Get()->AnimateToPlayerStage();
}

void CareerPage::OfferGoods(bool offered) {
    CurrencyBarManager::Get()->SetButtonActiveForBoth(offered);
    if (CareerHealthBarHandler* lives = UIRoot::Instance()->careerHealthUI)
        lives->Finite->Get<Button>()->interactable = offered;
}

// ---- Messages

void CareerPage::OnShopPopupAppearing() {
    CurrencyBarManager::Get()->HideCurrencyBar();
    *canTap = false;
    menus::TellSkillsPanel("OnShopPopupAppearing");
}

void CareerPage::OnShopPopupAppeared() {
    menus::TellSkillsPanel("OnShopPopupAppeared");
}

void CareerPage::OnShopPopupRemoved() {
    ShowCurrencyBar();
    *canTap = true;
}

void CareerPage::OnSoftCurrencyPlusRelease() {
    backButtonPressed = true;
    UIManager::Get()->PushPopup("ShopScrollerPage");
}

void CareerPage::OnPlayerAvatarReceived() {
    Career3DManager::Get()->uiPlayerLabel->FillData();
}

void CareerPage::OnConnectionLost(bool /*requested*/) {
    UpdateLivesBar(false);
}

// ---- The celebration at a chapter's end

void CareerPage::AnimateFinalText(const std::string& stageName, const std::string& completedName, float delay) {
    finalText_ = StartRoutine(FinalText(stageName, completedName, delay));
}

Routine CareerPage::FinalText(std::string stageName, std::string completedName, float delay) {
    GameAudioManager::Instance()->FadeOutMusic(0.15f);
    if (delay > 0) co_await Seconds(delay);

    HideFinalText();
    Show(FullscreenPanel, true);
    co_await FadeBackdrop(0, 1, 0.2f);
    stageTextAnimator->AnimateStageCompletedText(stageName, 0.6f, 2.7f, 0.35f);
    co_await Seconds(0.3);
    completedTextAnimator->AnimateLateralExit(completedName, 0.45f, 2.8f);
    co_await StampCompletedText();
    co_await Seconds(2.2);

    GameAudioManager::Instance()->FadeInMusic("interface", 0.4f, GameAudioManager::STANDARD_MUSIC_VOLUME);
    co_await FadeBackdrop(1, 0, 0.5f);
    co_await Seconds(0.4);
    HideFinalText();
    Career3DManager::Get()->AnimateProgressSecond();
}

Routine CareerPage::FadeBackdrop(float from, float to, float duration) {
    for (float t = 0; t < duration; t += TimeManager::deltaTime()) {
        FullscreenPanel->SetAlpha(Lerp(from, to, t / duration));
        co_await NextFrame();
    }
    FullscreenPanel->SetAlpha(to);
}

// The second line falls on the page from close by, and sparks fly as it lands.
Routine CareerPage::StampCompletedText() {
    constexpr float kDuration = 0.8f;
    for (float t = 0;; t = std::min(t + TimeManager::deltaTime(), kDuration)) {
        const float share = Vosk::Math::VoskEasing::EaseInQuint(t, 0, 1, kDuration);
        completedTextCanvasGroup->SetAlpha(share);
        completedTextCanvasGroup->Owner().SetLocalScale(Vector3::One() * Lerp(8.0f, 1.0f, share));
        if (t > 0.95f * kDuration && !fxInstance_) {
            fxInstance_ = World::Clone(*FxPrefab, fxPlaceHolder);
            fxInstance_->SetLocalPosition({});
            fxInstance_->SetLayer(fxPlaceHolder->Layer(), true);
            fxInstance_->SetActive(true);
        }
        if (t >= kDuration) break;
        co_await NextFrame();
    }
}

void CareerPage::HideFinalText() {
    stageTextAnimator->Reset();
    completedTextAnimator->Reset();
    Show(FullscreenPanel, false);
    if (fxInstance_) fxInstance_->DestroyNow();
}
