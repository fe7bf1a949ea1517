#include "app/GameUtils.h"
#include "app/HeldMoney.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/CardContent.h"
#include "economy/bags/EquipToken.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/entry/SpecialEventTicketItem.h"
#include "events/league/WclManager.h"
#include "net/ServerConnection.h"
#include "progression/achievements/AchievementsManager.h"
#include "stage/camera/CameraManager.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/text/AnimatedTextUpdater.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/OnTapEvent.h"

using namespace engine;

namespace {

constexpr int kMostTokens = static_cast<int>(UIOpenBagPage::TokenSpawnSetups::_4Tokens);
constexpr Vector3 kOutOfBag = {0, 0.8f, 0};

void StopSparksBelow(const SceneObject& object) {
    for (ParticleSystem* sparks : object.GetAllBelow<ParticleSystem>()) sparks->Stop();
}

int EventTicketsOwned() {
    return WclManager::Get() ? WclManager::Get()->GetTicketsQuantity() : 0;
}

}  // namespace

// ---- Closed cards

int UIOpenBagPage::ConfiguredCardCount() const {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    if (fromPOM) return customCardCount_;
    if (bagCategory == BagCategory::tutorial) return configuration.GetTimedBagItemsNumber(BagCategory::timedCommon);
    if (IsTimedBag(bagCategory)) return configuration.GetTimedBagItemsNumber(bagCategory);
    const auto bag = configuration.GetBagInfo(WithoutPromo(bagCategory));
    return bag ? bag->ItemNumber : kMostTokens;
}

void UIOpenBagPage::RetrieveTokensSpawnPositions(int count) {
    spawnSetup_ = static_cast<TokenSpawnSetups>(std::clamp(count, 1, kMostTokens));
    const std::string layout = Str("_", equipTokensCount(), "Tokens");
    const std::vector<SceneObject*>& places = EquipTokensPositionsObj->FindChild(layout)->Children();
    tokenPositions_.assign(places.begin(), places.end());
    ticketPosition_ = TicketTokensPositionsObj->FindChild(layout)->Child(0);
}

void UIOpenBagPage::AddToken() {
    SceneObject& token = *World::Clone(*equipTokenTemplate, stage);
    token.SetName(Str("Token", tokens_.size() + 1));
    token.SetPosition(StartTokenPos->Position());
    token.SetLocalScale(Vector3::One() * 0.01f);
    tokens_.emplace_back(token.Get<EquipToken>())->depth->SetLocalScale({});  // invisible until SendToken
}

// Adds one token per frame.
Routine UIOpenBagPage::SpawnTokens() {
    co_await NextFrame();
    RetrieveTokensSpawnPositions(ConfiguredCardCount());
    GameUtils::Shuffle(tokenPositions_);
    while (!isCheat && std::ssize(tokens_) < equipTokensCount()) {
        co_await NextFrame();
        AddToken();
    }
    tokensInstantiated_ = true;
}

void UIOpenBagPage::ClearEquipTokens() {
    spawning_.Stop();
    filling_.Stop();
    for (const auto& token : std::exchange(tokens_, {}))
        if (token) token->Owner().DestroyNow();
    if (ticket_) ticket_->Owner().DestroyNow();
    receivedProducts_.clear();
    cards_.clear();
    itemsReceived = tokensInstantiated_ = tokensSent_ = toLateForTicket_ = noCardShown_ = false;
    tokenShownCount_ = 0;
}

Routine UIOpenBagPage::BagReward() {
    while (!tokensInstantiated_) co_await NextFrame();
    BagGlow->Get<ClipPlayer>()->Play("Dim");
    Show(tfOpenBag->Owner().Parent(), false);
    CameraManager::Instance()->SetState(CamStates::BagCutscene);
    const BagCategory light =
        bagCategory == BagCategory::tutorial ? BagCategory::timedCommon : WithoutPromo(bagCategory);
    GameUtils::ActivateChild(*StartTokenPos, NameOf(light));
    Show(StartTokenPos, true);
    PlayBagAnim();
    co_await Seconds(0.3);
    UISound::Play("menu_bag_light");
    co_await Seconds(0.7);
    StopSparksBelow(*ZipEffect);
    co_await Seconds(0.5);

    UISound::Play("menu_stickers_animation");
    if (ticket_) ticket_->OnShow();
    toLateForTicket_ = noCardShown_ = true;
    for (size_t i = 0; i < tokens_.size(); ++i) {
        SendToken(i);
        co_await Seconds(0.2);
    }
    tokensSent_ = true;
    StopSparksBelow(*StartTokenPos);
    Show(CollectEquipItemObj, !inputsEnabled);
}

void UIOpenBagPage::SendToken(size_t index) {
    EquipToken& token = *tokens_[index];
    token.Owner().SetLocalScale(Vector3::One());
    token.InitPos(tokenPositions_[index], tokenPositions_[index]->SiblingIndex(), kOutOfBag);
    token.layer = kMostTokens - static_cast<int>(index);
    token.showed = true;
}

void UIOpenBagPage::StopBagRewardCoroutine() {
    if (!bagReward_.IsRunning()) return;
    bagReward_.Stop();
    RewindCamera();
    for (const char* sound : {"menu_bag_light", "menu_stickers_animation"})
        GameAudioManager::Instance()->StopSound(sound);
}

// ---- Filling the cards

// Makes a token for each card that can be shown. Money without a token is added to the shown balance at once.
void UIOpenBagPage::AlignTokensWithReceivedItems() {
    cards_.clear();
    for (size_t i = 0; i < receivedProducts_.size(); ++i) {
        const BagsProduct& card = receivedProducts_[i];
        const CardContent content(card);
        if (card.type == BagsProductType::ball && !content.ball)
            Log::Warning(
                Str("[BagRewardBall] bag=", NameOf(bagCategory), " card=", i + 1, " unresolvedQuantityId=", card.id));
        if (content.IsEmpty()) continue;
        if (!isCheat && std::ssize(cards_) < kMostTokens)
            cards_.push_back(card);
        else if (card.money)
            card.money->HandOver();
    }

    RetrieveTokensSpawnPositions(static_cast<int>(cards_.size()));
    for (; tokens_.size() > cards_.size(); tokens_.pop_back()) tokens_.back()->Owner().DestroyNow();
    while (tokens_.size() < cards_.size()) AddToken();
    for (size_t i = 0; i < tokens_.size(); ++i) {
        if (tokens_[i]->showed)
            tokens_[i]->MoveTo(tokenPositions_[i]);
        else if (tokensSent_)
            SendToken(i);
    }
}

Routine UIOpenBagPage::WillSetupAfterSpawn() {
    while (!tokensInstantiated_) co_await NextFrame();
    AlignTokensWithReceivedItems();
    const std::vector<std::string> packages = CardContent::PackagesToLoad(cards_);
    CustomizationDownloadsManager::Get()->SetRequestsLoadInRam(packages, true);

    std::vector<size_t> late;
    for (size_t i = 0; i < cards_.size(); ++i)
        if (!SetupToken(i, true)) late.push_back(i);
    SetupTicket();
    if (cards_.empty()) {
        allTokenShown_ = true;
        ShowWaysOn();
        if (receivedProducts_.empty()) UIRoot::Instance()->ShowFeedbackNegativeMessage("feedback_error");
    }
    if (late.empty()) co_return;

    while (!CustomizationDownloadsManager::Get()->GetAreRequestsInRam(packages)) co_await Seconds(0.1);
    co_await EndOfFrame();
    while (TimeManager::time() - bagOpenTime_ < avoidCustomizeTokensBefore) co_await NextFrame();
    for (size_t i : late)
        if (!tokens_[i]->currency) SetupToken(i, false);  // a duplicate may have turned into money by now
}

bool UIOpenBagPage::SetupToken(size_t index, bool logs) {
    const BagsProduct& card = cards_[index];
    const CardContent content(card);
    EquipToken& token = *tokens_[index];
    token.SetupBagCategory(bagCategory);
    if (content.ball && logs) {
        const BallJsonData& data = *content.ball->BallData;
        Log::Info(Str("[BagRewardBall] bag=", NameOf(bagCategory), " card=", index + 1, " name=", data.BallName(),
                      " tag=", data.Tag, " ballId=", data.id, " quantity=", card.quantity,
                      " modelAvailable=", content.ball->IsBallIconAvailable() ? "True" : "False"));
    }
    return content.Fill(token);
}

// ---- An event's ticket

void UIOpenBagPage::SetupTicket() {
    if (!ticketTemplate || std::ranges::count(receivedProducts_, BagsProductType::eventTicket, &BagsProduct::type) == 0)
        return;
    ticket_ = World::Clone(*ticketTemplate, stage)->Get<SpecialEventTicketItem>();
    ticket_->Owner().SetPosition(StartTokenPos->Position());
    ticket_->InitPos(ticketPosition_, kOutOfBag);
    ticket_->onAnimationFinish = [this] { OnTicketArrived(); };
    if (toLateForTicket_) ticket_->OnShow();

    Show(ticketLogo->Owner().Parent(), true);
    ticketLogo->SetSprite(UIData::Get()->GetSpecialEventTicketIcon());
    ticketCount->SetIntegerCounter(EventTicketsOwned() - 1);
}

void UIOpenBagPage::Signal_OnTicketItemRelease() {
    if (!ticket_ || std::exchange(ticket_->canHide, true)) return;
    const Vector3 from = CameraManager::Instance()->cam()->WorldToScreen(ticket_->Owner().Position());
    const Vector3 to = UIRoot::Instance()->UICamera->WorldToScreen(ticketLogo->Owner().Position());
    ticket_->dir = Vector3{to.x - from.x, to.y - from.y, 0}.Normalized();
}

void UIOpenBagPage::OnTicketArrived() {
    ticketCount->AnimateIntegerCounter(EventTicketsOwned(), 0.4f);
    footerAnim->Play("footer_enter");
    if (!allTokenShown_)
        Show(footerButtons, false);
    else if (backClose)
        Signal_OnBackRelease();
}

// ---- Turning cards over

std::vector<EquipToken*> UIOpenBagPage::EquipTokens() const {
    std::vector<EquipToken*> tokens;
    for (EquipToken* token : tokens_)
        if (token) tokens.push_back(token);
    return tokens;
}

int UIOpenBagPage::GetExpectedRewardTokenCount() const {
    return itemsReceived ? static_cast<int>(cards_.size()) : equipTokensCount();
}

bool UIOpenBagPage::isBagCardsReady() const {
    const auto isReady = [](const EquipToken* token) { return token && token->IsInPosition() && token->HasContent(); };
    return BagAnim && BagAnim->Current().Is("ZipOpenAnim") && BagAnim->Current().time > 1 &&
           std::ranges::all_of(tokens_, isReady);
}

bool UIOpenBagPage::isBagCardOpen() const {
    if (errorShown_ && !itemsReceived) return true;  // there is nothing to wait for
    return std::ranges::all_of(tokens_, [](const EquipToken* token) { return token && token->IsShow(); });
}

void UIOpenBagPage::CheckTapOutsideCards() {
    if (!bagOpened || !isBagCardsReady()) return;
    if (isBagCardOpen()) {
        if (ticket_) ticket_->OnTicketClick();
        return;
    }
    const Camera& camera = *CameraManager::Instance()->cam();
    RayHit hit;
    const bool hits =
        Physics::Raycast(camera.ScreenRay(Input::PointerPosition()), camera.farPlane - camera.nearPlane, hit);
    if (!hits || !hit.collider->Get<EquipToken>()) TapCards();  // a card takes its own taps
}

void UIOpenBagPage::TapCards() {
    for (EquipToken* token : EquipTokens())
        if (token->HasContent() && token->tapCount < 2) return token->OnTokenClick();
}

void UIOpenBagPage::OnEquipTokenShown(EquipToken& /*token*/) {
    noCardShown_ = false;
    ++tokenShownCount_;
    if (allTokenShown_) return;
    UpdateCustomizeBadge();
    if (tokenShownCount_ < cards_.size()) return;
    allTokenShown_ = true;
    ShowWaysOn();
    SendBagCloseAchievementEvent();
}

void UIOpenBagPage::OnEquipItem(EquipToken& token) {
    if (token.item) equipChanges_.Toggle(*token.item);
}

void UIOpenBagPage::UpdateEquippedItems() {
    if (!std::exchange(equippedItemsUpdated_, true) && !equipChanges_.IsEmpty())
        ServerConnection::Instance()->SendEquippedItems();
}

void UIOpenBagPage::ToggleEquipTokens(bool shown) {
    for (EquipToken* token : EquipTokens()) Show(token, shown);
}

void UIOpenBagPage::ToggleTapListeners(bool enabled) {
    for (OnTapEvent* listener : World::FindAll<OnTapEvent>()) listener->SetEnabled(enabled);
}

void UIOpenBagPage::ToggleCurrencyAnim(const EquipToken& token, bool on) {
    if (!on || !token.currency) return currencyFlyers->StopSpawn();
    const bool isCash = token.currency->isHardCurrency;
    const Vector3 onScreen = CameraManager::Instance()->cam()->WorldToScreen(token.Owner().Position());
    currencyFlyers->endPos = isCash ? *UICurrencyBar::CASH_POS : *UICurrencyBar::COINS_POS;
    currencyFlyers->startPos = UIRoot::Instance()->UICamera->ScreenToWorld(onScreen);
    currencyFlyers->startPos.z = currencyFlyers->endPos.z;
    currencyFlyers->ResetPoolSprite(isCash ? hardCurrencySprite : softCurrencySprite);
    currencyFlyers->StartSpawn();
    UISound::Play(isCash ? "menu_money_in" : "menu_money_out");
    StartRoutine(CountAfterFlyers(isCash));
}

Routine UIOpenBagPage::CountAfterFlyers(bool isCash) const {
    co_await Seconds(currencyFlyers->floatingDurationMin);
    CurrencyBarManager::Get()->SetLerpingActiveForBoth(true).CurrencyBar()->UpdateInterfaceCurrency(!isCash);
}

// ---- Achievements

static void CountBagForAchievements(JsonObject event, BagCategory category, size_t cards,
                                    const std::vector<EquipToken*>& tokens) {
    const auto sum = [&](auto of) {
        int total = 0;
        for (const EquipToken* token : tokens) total += (token->*of)();
        return total;
    };
    event.Set("bagCategory", static_cast<int>(category));
    event.Set("cardCount", static_cast<int>(cards));
    event.Set("coins", sum(&EquipToken::GetCoinsAmount));
    event.Set("cash", sum(&EquipToken::GetCashAmount));
    event.Set("commonItemCount", sum(&EquipToken::IsCommonItem));
    event.Set("premiumItemCount", sum(&EquipToken::IsPremiumItem));
    event.Set("vipItemCount", sum(&EquipToken::IsVipItem));
    if (AchievementsManager* achievements = AchievementsManager::Instance())
        achievements->AchievementEvent("open_bag", event);
}

void UIOpenBagPage::SendBagOpenAchievementEvent() const {
    CountBagForAchievements({{"bagOpen", 1}}, bagCategory, 0, {});
}

void UIOpenBagPage::SendBagCloseAchievementEvent() const {
    CountCardsForAchievements(bagCategory, receivedProducts_.size(), EquipTokens());
}

void UIOpenBagPage::CountCardsForAchievements(BagCategory category, size_t cards,
                                              const std::vector<EquipToken*>& tokens) {
    CountBagForAchievements({}, category, cards, tokens);
    for (const EquipToken* token : tokens)
        if (token->ball) return SendBallCollectedAchievementEvent(token->ball);
}

void UIOpenBagPage::SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball) {
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!ball || !achievements) return;
    achievements->AchievementEvent("ball_collected",
                                   {{"ballId", ball->BallData->id},
                                    {"ballType", static_cast<int>(ball->BallData->category)},
                                    {"ballLevel", ball->Level},
                                    {"upgradeCost", ball->UpgradeCost()},
                                    {"collectedBallCount", BallsManager::Get()->GetCollectedBallsCount()}});
}
