#include "events/cups/UISpecialEventCupRewardPage.h"

#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/Translate.h"
#include "core/TimeManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/bags/CardContent.h"
#include "economy/bags/EquipToken.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/rewards/UIAcquisitionFeedbackPopup.h"
#include "economy/rewards/UIAcquisitionPackFeedback.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/EventWidgets.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/progress/UISpecialEventProgressPage.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventReward.h"
#include "events/SpecialEventsManager.h"
#include "events/VisibleEventState.h"
#include "net/ServerConnection.h"
#include "services/ads/InterstitialsUtils.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UISpecialEventCupRewardPage, UIMenuPage) {
    FIELDS(wonCupNotif, tfGetYourPrizes, vipRewardsCount, trophyContainer, equipTokenTemplate,
           postionCombinationsTransform, footerBar, btBack, btVipRewards, tapHint, defaultAnimations, defaultEffects);
    FIELDS(bgColor, innerBgColor, strokeBgColor, amountTextColor, btVipSprite, cardsArrived);
    METHODS(ShownAllCards, HasCollectedVipReward, TapCards, Signal_OnVipRewardCollect, Signal_OnBackRelease,
            OnPlayerDataReceived);
}

void UISpecialEventCupRewardPage::SetData(const std::vector<BagsProduct>& recivedList, SpecialEventCup cup,
                                          bool shouldShowCupAnimation,
                                          const std::vector<SpecialEventReward>& eventRewards,
                                          const std::vector<vazizo::user_info_update>& vipRewards) {
    showCup_ = shouldShowCupAnimation && cup != SpecialEventCup::None;
    currentCup_ = cup;
    if (showCup_)
        wonCupNotif->SetText(Translate("special_event_you_won_cup", Translate("special_event_" + Lower(NameOf(cup)))));

    vipProducts_ = vipRewards;
    hasVipReward_ = !vipRewards.empty();
    vipRewardTapped_ = vipRewardCollected_ = false;
    Show(btVipRewards, hasVipReward_);
    Show(btBack, !hasVipReward_);
    ShowNumber(vipRewardsCount, std::ssize(vipRewards));
    tfGetYourPrizes->SetText(Translate("get_your_prizes"));

    bagProducts_ = recivedList;
    BagsProduct::HoldMoney(*bagProducts_);
    CardContent::CountFromBefore(*bagProducts_);
    expectedRandomCardCount_ =
        std::ranges::count(eventRewards, SpecialEventReward::Type::RandomCard, &SpecialEventReward::type);
    requiredPackageNames_ = CardContent::PackagesToLoad(recivedList);
    CustomizationDownloadsManager::Get()->SetRequestsLoadInRam(requiredPackageNames_, true);
    SpawnWhenReady();
}

// ---- Showing

void UISpecialEventCupRewardPage::Signal_OnShow() {
    equippedItemsUpdated_ = cardsArrived = false;
    for (SceneObject* part : {wonCupNotif->Owner().Parent(), &footerBar->Owner(), tapHint.Get()}) Show(part, false);

    SpecialEventsManager& events = *SpecialEventsManager::Get();
    const auto event = events.ActiveDescription();
    eventId_ = event ? event->id : 0;
    soCup_ = events.GetCupRamData(eventId_, this).data;
    soEvent_ = events.GetEventRamData(eventId_, this).data;

    UI3DManager::Get()->ShowScene("SpecialEventCup", false, false);
    LightingManager::Instance()->SetState(LightStates::CupReward);
    SpawnWhenReady();
    equipChanges_.Begin();

    ::events::ShowPurse(currencyBarPlaceholder);
    PlayerCustomizationDataManager::Get()->LoadEquipFallbacksBundles();
}

void UISpecialEventCupRewardPage::OnEventRamDataLoaded(int /*eventId*/, std::shared_ptr<SpecialEventDataSO> record) {
    soEvent_ = std::move(record);
    SpawnWhenReady();
}

void UISpecialEventCupRewardPage::OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) {
    soCup_ = std::move(record);
    SpawnWhenReady();
}

void UISpecialEventCupRewardPage::SpawnWhenReady() {
    const bool hasRecords = soCup_ && soEvent_;
    const bool eventIsGone = eventId_ == 0;  // then no records will come
    if (Owner().IsActive() && bagProducts_ && !animation_ && (hasRecords || eventIsGone))
        animation_ = StartRoutine(SpawnCupAndTokens());
}

Routine UISpecialEventCupRewardPage::PlayCup(const Cup3D& original) {
    while (!trophyContainer->Parent()->IsActive()) co_await NextFrame();  // the figures of the last page leave first
    Show(trophyContainer, true);
    cup_ = World::Clone(original.Owner(), trophyContainer)->Get<Cup3D>();
    cup_->SetupLogo(soEvent_->Logo, soEvent_->LogoNormal);
    cup_->SetupDefaultAnimations(defaultAnimations, Cup3D::OverrideType::Default);
    cup_->SetupOtherPlayableEffects(defaultEffects);
    cup_->SetupOtherPlayableEffects(soEvent_->rewardParticleEffects);
    cup_->SetReferences();
    cup_->Owner().SetPosition({100, 100, 100});  // out of sight, until its first clip places it
    Show(wonCupNotif->Owner().Parent(), true);

    GameAudioManager::Instance()->FadeMusicToValue(0.35f, 0.15f);
    const float duration = cup_->GetAnimationsDuration();
    for (float time = 0; time < duration; time += TimeManager::deltaTime()) {
        cup_->UpdateProgress(time);
        co_await NextFrame();
    }
    Show(wonCupNotif->Owner().Parent(), false);  // otherwise it would appear again after a visit to the shop
}

Routine UISpecialEventCupRewardPage::SpawnCupAndTokens() {
    if (const Cup3D* original = showCup_ && soCup_ ? soCup_->GetCupTemplateByCupType(currentCup_) : nullptr)
        co_await PlayCup(*original);
    while (!trophyContainer->Parent()->IsActive()) co_await NextFrame();
    while (!requiredPackageNames_.empty() &&
           !CustomizationDownloadsManager::Get()->GetAreRequestsInRam(requiredPackageNames_))
        co_await Seconds(0.1);

    std::vector<BagsProduct> cards = *bagProducts_;
    std::vector<int> randomCardIds;
    for (size_t i = 0; i < std::min(expectedRandomCardCount_, cards.size()); ++i) randomCardIds.push_back(cards[i].id);
    GameUtils::Shuffle(cards);
    std::erase_if(cards, [](const BagsProduct& card) { return CardContent(card).IsEmpty(); });  // these can't turn over

    cardsToReveveal_ = static_cast<int>(cards.size());
    const std::vector<Object> places = PlacesFor(cardsToReveveal_);
    const Vector3 start = trophyContainer->ToWorld(soCup_ ? soCup_->tokensStartPosition : Vector3());
    const Vector3 direction = soCup_ ? soCup_->tokensStartDirection : Vector3::Up();
    UISound::Play("menu_stickers_animation");
    for (size_t i = 0; i < cards.size(); ++i) {
        SceneObject& object = *World::Clone(*equipTokenTemplate, trophyContainer->Parent());
        object.SetName(Str("Token", i + 1));
        object.SetPosition(start);
        object.SetLocalScale(Vector3::One() * 0.01f);
        const Ref<EquipToken> token = tokens_.emplace_back(object.Get<EquipToken>());
        co_await Seconds(0.15);
        token->Owner().SetLocalScale(Vector3::One());
        token->showed = true;
        token->InitPos(places[i], static_cast<int>(i), direction);
        token->layer = static_cast<int>(cards.size() - i);
        co_await Seconds(0.1);
        CardContent(cards[i]).Fill(*token);
        if (const auto drawn = std::ranges::find(randomCardIds, cards[i].id); drawn != randomCardIds.end()) {
            token->SetIsRandom(true);
            randomCardIds.erase(drawn);
        }
    }

    co_await Seconds(1.5);
    cardsArrived = true;
    GameAudioManager::Instance()->FadeMusicToValue(1, GameAudioManager::STANDARD_MUSIC_VOLUME);
    Show(tapHint, cardsToReveveal_ > 0);
    if (cards.empty()) ShowWaysOn();
}

// Up to four cards have their layouts. More stand in rows around the same middle, so far back that they fit.
std::vector<UISpecialEventCupRewardPage::Object> UISpecialEventCupRewardPage::PlacesFor(int count) {
    constexpr int kMost = static_cast<int>(TokenSpawnSetups::_4Tokens);
    SceneObject* layout = postionCombinationsTransform->FindChild(Str("_", std::clamp(count, 1, kMost), "Tokens"));
    if (count <= kMost) return {layout->Children().begin(), layout->Children().end()};

    const Vector3 first = layout->Child(0)->Position(), last = layout->Child(kMost - 1)->Position();
    const Vector3 eye = UIRoot::Instance()->UI3DCamera->Owner().Position();
    const int columns = static_cast<int>(std::ceil(std::sqrt(count))), rows = (count + columns - 1) / columns;
    const Vector3 middle = eye + ((first + last) * 0.5f - eye) * (columns / 2.2f);
    extraPlaces_ = World::Create("More", postionCombinationsTransform);
    std::vector<Object> places;
    for (int i = 0; i < count; ++i) {
        const int row = i / columns, inRow = std::min(columns, count - row * columns);
        SceneObject* place = places.emplace_back(World::Create("Place", extraPlaces_));
        place->SetPosition(middle + Vector3{(last.x - first.x) * (i % columns - (inRow - 1) / 2.0f),
                                            (last.y - first.y) * (row - (rows - 1) / 2.0f), 0});
    }
    return places;
}

// ---- The cards

std::vector<EquipToken*> UISpecialEventCupRewardPage::EquipTokens() const {
    std::vector<EquipToken*> tokens;
    for (EquipToken* token : tokens_)
        if (token) tokens.push_back(token);
    return tokens;
}

void UISpecialEventCupRewardPage::OnFrame() {
    const Camera* camera = UIRoot::Instance()->UI3DCamera;
    if (!camera || !Input::PointerWentDown() || !cardsArrived || cardsToReveveal_ < 1) return;
    RayHit hit;
    const bool hits =
        Physics::Raycast(camera->ScreenRay(Input::PointerPosition()), camera->farPlane - camera->nearPlane, hit);
    if (!hits || !hit.collider->Get<EquipToken>()) TapCards();  // a card takes its own taps
}

void UISpecialEventCupRewardPage::TapCards() {
    for (EquipToken* token : EquipTokens())
        if (token->tapCount < 2) return token->OnTokenClick();
}

void UISpecialEventCupRewardPage::OnEquipItem(EquipToken& equipToken) {
    if (equipToken.item) equipChanges_.Toggle(*equipToken.item);
}

void UISpecialEventCupRewardPage::OnEquipTokenShown(EquipToken& /*equipToken*/) {
    if (--cardsToReveveal_ > 0) return;
    ShowWaysOn();
    SendOpenBagAchievementEvent();
}

void UISpecialEventCupRewardPage::ShowWaysOn() {
    Show(tapHint, false);
    Show(footerBar, true);
}

void UISpecialEventCupRewardPage::SendOpenBagAchievementEvent() const {
    UIOpenBagPage::CountCardsForAchievements(*UIShopPopup::SelectedBagCategory, tokens_.size(), EquipTokens());
}

void UISpecialEventCupRewardPage::SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball) {
    UIOpenBagPage::SendBallCollectedAchievementEvent(ball);
}

// ---- VIP prizes

void UISpecialEventCupRewardPage::Signal_OnVipRewardCollect() {
    if (vipRewardTapped_ || !Press()) return;
    vipRewardTapped_ = true;
    StartRoutine(SendCardsAway());
    footerBar->Play("footer_exit");
}

Routine UISpecialEventCupRewardPage::SendCardsAway() {
    for (const Ref<EquipToken>& token : std::vector(tokens_)) {
        if (token) token->ChangeDestination();
        co_await Seconds(0.25);
    }
    co_await Seconds(0.4);
    ShowVipPrizes();
}

void UISpecialEventCupRewardPage::ShowVipPrizes() {
    const std::string title = Translate("your_vip_prizes"), descr = Translate("vip_pass_popup_top_description");
    if (vipProducts_.size() == 1) {
        if (!ShowVipPrize(vipProducts_.front(), title, descr)) OnVipRewardCollected();
        return;
    }
    for (const vazizo::user_info_update& prize : vipProducts_) {
        if (PlayerData::ProductIsHardCurrency(prize.product_id))
            PlayerData::Instance()->AddHardCurrency(prize.delta_amount);
        if (PlayerData::ProductIsSoftCurrency(prize.product_id))
            PlayerData::Instance()->AddSoftCurrency(prize.delta_amount);
    }
    UIRoot::Instance()
        ->ShowAcquisitionPackFeedback(
            "", vipProducts_, [this] { OnVipRewardCollected(); }, title, descr)
        ->SetCustomColors(btVipSprite, bgColor, innerBgColor, strokeBgColor);
}

// False if no popup can show this prize.
bool UISpecialEventCupRewardPage::ShowVipPrize(const vazizo::user_info_update& prize, const std::string& title,
                                               const std::string& descr) {
    UIRoot& root = *UIRoot::Instance();
    const int id = prize.product_id;
    const bool isCash = PlayerData::ProductIsHardCurrency(id);
    UIAcquisitionFeedbackPopup* popup = nullptr;
    if (isCash || PlayerData::ProductIsSoftCurrency(id)) {
        popup = root.ShowAcquisitionFeedback(title, descr, prize.delta_amount, isCash, 1, true, true);
    } else if (PlayerData::ProductIsCustomizationItem(id)) {
        const CustomizationItemData* item = CharacterCustomizationManager::Get()->GetCustomizationItem(id);
        const auto extra = SpecialEventsManager::Get()->GetShownEventExtraData();
        const auto picture = item && extra ? extra->GetSpriteById(item->tag) : nullptr;
        popup = picture
                    ? root.ShowAcquisitionFeedback(title, descr, id, picture, Translate(item->tag + "_collect"), false)
                    : root.ShowAcquisitionFeedback(title, descr, id, false);
    } else if (PlayerData::ProductIsBag(id)) {
        popup = root.ShowAcquisitionFeedback(title, descr, id, true);
    }
    if (!popup) return false;
    popup->SetExtraCallback([this] { OnVipRewardCollected(); });
    popup->SetCustomColors(btVipSprite, bgColor, innerBgColor, strokeBgColor, amountTextColor);
    return true;
}

void UISpecialEventCupRewardPage::OnVipRewardCollected() {
    vipRewardCollected_ = true;
    Show(btBack, true);
    Show(btVipRewards, false);
    if (Owner().IsActive()) Leave();  // even if Press() would refuse: the footer's back button has gone
}

// ---- Leaving

void UISpecialEventCupRewardPage::Signal_OnBackRelease() {
    if (Press()) Leave();
}

void UISpecialEventCupRewardPage::Leave() {
    if (IsLeaving()) return;
    GameManager::Instance()->OnChangingToPage("MainPage", false);
    std::string next = NextPage();
    if (next.empty()) next = "MainPage";
    pageToGo_ = next;
    InterstitialsUtils::ShowAdBreakOrGoToPage(next, true);
    *UISpecialEventProgressPage::AnimateEntrance = false;
}

// Returns the page's name; empty without one.
static std::string PrepareEndRewardPage() {
    const auto ended = SpecialEventsManager::Get()->GetVisibleEvent()->thisEvent;
    const std::string name = CustomViewManager::Get()->GetSpecialEventEndRewardPageName(ended->customEventTag);
    const UIPage* page = name.empty() ? nullptr : UIManager::Get()->GetPage(name);
    if (auto* endPage = page ? page->Get<UIWCEndRewardPage>() : nullptr) {
        endPage->ShowCollect = *UIWCEndRewardPage::SendServerRequest = true;
        endPage->visibleEvent = ended;
    }
    return name;
}

// Empty: the main page.
std::string UISpecialEventCupRewardPage::NextPage() const {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const CustomViewManager& views = *CustomViewManager::Get();
    const auto event = events.GetActiveEvent(false);
    if (!event || !event->thisEvent) return events.HasVisibleEvent() ? PrepareEndRewardPage() : "";

    const std::string& tag = event->thisEvent->customEventTag;
    const bool isGold = currentCup_ == SpecialEventCup::Gold;
    const std::string progress = event->isPlaying && !isGold ? views.GetSpecialEventProgressPageName(tag) : "";
    if (event->IsInOngoingState(true)) return isGold ? views.GetPageToGoAfterGoldCup(tag) : progress;
    if (event->IsEndless()) return event->IsInUIEndedState() ? views.GetSpecialEventBufferRewardPageName(tag) : "";
    return event->IsInLastChanceState() ? progress : "";
}

void UISpecialEventCupRewardPage::Signal_OnHide() {
    UI3DManager::Get()->HideScene(false);
    if (std::exchange(cardsToReveveal_, 0) > 0) SendOpenBagAchievementEvent();
    SpecialEventsManager& events = *SpecialEventsManager::Get();
    events.RemoveEventRamData(eventId_, this);
    events.RemoveCupRamData(eventId_, this);

    StopAllRoutines();
    for (EquipToken* token : EquipTokens()) token->Owner().DestroyNow();  // this also adds their money to the balance
    tokens_.clear();
    if (cup_) cup_->Owner().Destroy();
    if (extraPlaces_) extraPlaces_->Destroy();
    CameraManager::Instance()->cam()->SetEnabled(false);
    if (const auto event = events.GetActiveEvent(false)) event->ResetWasPlayingState();

    animation_.reset();
    bagProducts_.reset();
    soCup_ = nullptr;
    soEvent_ = nullptr;
    GameAudioManager::Instance()->FadeMusicToValue(0.1f, GameAudioManager::STANDARD_MUSIC_VOLUME);
    if (!std::exchange(equippedItemsUpdated_, true) && !equipChanges_.IsEmpty())
        ServerConnection::Instance()->SendEquippedItems();
    PlayerCustomizationDataManager::Get()->UnloadNonEquippedItemsAssetBundles(true);
}

// ---- The currency bar

void UISpecialEventCupRewardPage::EnableCurrencyBar(CurrencyType costType) {
    CurrencyBarManager::Get()->EnableLerpingForType(costType == CurrencyType::HardCurrency);
}

void UISpecialEventCupRewardPage::OnBackFromShop() {
    CurrencyBarManager::Get()->CurrencyBar()->UpdateCurrencyBar(false);
}

void UISpecialEventCupRewardPage::OnPlayerDataReceived() {
    if (UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar()) bar->UpdateInterface();
}
