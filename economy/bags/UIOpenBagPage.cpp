#include "economy/bags/UIOpenBagPage.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/Translate.h"
#include "career/skills/UISkillsPanel.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/pages/UICustomizeButton.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/BagRewardBadgeFilter.h"
#include "economy/bags/CardContent.h"
#include "economy/bags/EquipToken.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/offers/VazizoPom.h"
#include "screens/menu/connection/UINetworkError.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/text/AnimatedTextUpdater.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIOpenBagPage, UIMenuPage) {
    FIELDS(backButton, customizeButton, openOtherBags, CollectEquipItemObj, tfOpenBag, tfCollect, bagsQuantity,
           bagImage, multipleBagsImage, ticketLogo, ticketCount, footerAnim, footerButtons, handAnim, currencyFlyers,
           softCurrencySprite, hardCurrencySprite);
    FIELDS(stage, BagObject, BagGlow, BagAnimNormal, BagAnimCheap, ZipEffectNormal, ZipEffectTimed, StartTokenPosNormal,
           StartTokenPosCheap, bagTextures, timedBagTextures, EquipTokensPositionsObj, TicketTokensPositionsObj,
           equipTokenTemplate, ticketTemplate, avoidCustomizeTokensBefore);
    FIELDS(bagCategory, bagOpened, itemsReceived, inputsEnabled, BagAnim);
    METHODS(OpenBag, OnSwipeBagBegin, TapCards, isBagCardsReady, isBagCardOpen, GetExpectedRewardTokenCount);
    METHODS(Signal_OnBackRelease, Signal_OnCustomizeRelease, Signal_OpenAnotherBag, Signal_OnSkillsRelease,
            Signal_OnTicketItemRelease, OnSoftCurrencyPlusRelease, OnHardCurrencyPlusRelease);
    METHODS(LoginWithFacebookWithPrize, OnShopPopupAppearing, OnShopPopupRemoved, OnPlayerDataReceived);
}

// The tutorial if it is showing how to open the first bag, else nullptr.
static TutorialManager* BagTutorial() {
    TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && tutorial->IsInState(TutorialStates::OpenTimedBagsTutorial) ? tutorial : nullptr;
}

void UIOpenBagPage::ParseData(const std::string& /*rewardTable*/) {
    const VazizoPom& offers = *VazizoPom::Instance();
    customCardCount_ = offers.GetActivePromoNumCards();
    if (!ParseEnum(offers.GetActivePromoBagCategory(), bagCategory)) bagCategory = BagCategory::legendary;
    *UIShopPopup::SelectedBagCategory = bagCategory;
    SetOpenSingleBagMode();
}

// ---- Setting up a closed bag

void UIOpenBagPage::Signal_OnShow() {
    if (TutorialManager* tutorial = BagTutorial()) {
        if (tutorial->IsInStep(0)) tutorial->Step();
        tutorial->Step();
    }
    const UIRoot& root = *UIRoot::Instance();
    if (root.careerTierPanel.IsActive()) root.careerTierPanel.Object()->Send("Signal_OnBtCloseRelease");
    if (root.shopBallsDescriptionPanel.IsActive())
        root.shopBallsDescriptionPanel.Object()->Send("Signal_OnCloseRelease");
    GameManager::Instance()->BoughtAPromoBag = false;
    errorShown_ = false;

    PrepareStage();
    BorrowCurrencyBar();
    tfOpenBag->SetText(Translate("openbag_invite"));
    tfCollect->SetText(Translate("openbag_collect"));
    for (const char* clip : {"footer_enter", "footer_exit"}) footerAnim->Find(clip)->speed = 2;
    Show(footerButtons, true);
    if (!tokens_.empty()) {  // the page still has an unfinished bag
        if (!backButton->IsActiveSelf()) footerAnim->Play("footer_exit");
        return ToggleTapListeners(true);
    }

    PlayerCustomizationDataManager::Get()->LoadEquipFallbacksBundles();
    SetupOpenBagPage();
    backClose = false;
}

void UIOpenBagPage::BorrowCurrencyBar() const {
    CurrencyBarManager& bars = *CurrencyBarManager::Get();
    bars.ShowCurrencyBar(currencyBarPlaceholder, false).SetButtonActiveForBoth(false).SetUpdateInterfaceEnabled(true);
    bars.CurrencyBar()->UpdateCurrencyBar(false);
}

void UIOpenBagPage::SetupOpenBagPage() {
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIOpenBagPageEnter();
    for (SceneObject* button : {backButton, customizeButton, openOtherBags}) Show(button, false);
    SetupOpenBagPageInternal();
    spawning_ = BagAnim->StartRoutine(SpawnTokens());
}

void UIOpenBagPage::SetupOpenBagPageInternal() {
    StopBagRewardCoroutine();
    RewindCamera();
    ClearEquipTokens();
    equippedItemsUpdated_ = allTokenShown_ = inputsEnabled = errorShown_ = false;
    Show(CollectEquipItemObj, false);
    Show(ticketLogo->Owner().Parent(), false);
    Show(BagObject, true);
    footerAnim->Play("footer_exit");
    ToggleTapListeners(true);
    ConfigureBagToOpen();
    ResetBagAnim();
    Show(handAnim, false);
    handActivationTimer_ = TimeManager::time() + (bagCategory == BagCategory::tutorial ? 0.4f : 1.5f);
}

Routine UIOpenBagPage::SetupOpenBagPageDelayed() {
    inputsEnabled = false;
    ResetBagAnim();
    footerAnim->Play("footer_exit");
    StopHandHint();
    for (const Ref<EquipToken>& token : std::vector(tokens_)) {
        if (token) token->FadeEffect();
        co_await Seconds(0.15);
    }
    co_await Seconds(0.8);
    SetupOpenBagPage();
}

// ---- Opening the bag

void UIOpenBagPage::OpenBag() {
    if (std::exchange(bagOpened, true)) return;
    bagOpenTime_ = TimeManager::time();
    *FromSkillsPanel = *FromSkillsInvitePanel = *FromBallsPanel = false;
    SendBagOpenAchievementEvent();

    RetrieveTokensSpawnPositions(ConfiguredCardCount());
    GameUtils::Shuffle(tokenPositions_);
    Show(CollectEquipItemObj, false);
    StopHandHint();
    bagReward_ = BagAnim->StartRoutine(BagReward());
    if (*openBagSetupData) (*openBagSetupData)->OnBagOpened();
    AskForCards();
}

static std::optional<SpinAndWinBagReward> TakeKnownBag() {
    using Page = UIOpenBagPage;
    auto &ofWheel = *Page::LastSpinEnadWinBagReward, &ofVideo = *Page::LastVideoAdsBagReward;
    if (*Page::FromSpinAndWin && ofWheel && ofWheel->IsTimed) return std::exchange(ofWheel, std::nullopt);
    if (*Page::FromVideoAds && ofVideo) return std::exchange(ofVideo, std::nullopt);
    if (*Page::FromLuckyShot) return std::exchange(*Page::LastLuckyShotBagReward, std::nullopt);
    return {};
}

void UIOpenBagPage::AskForCards() {
    using Request = vazizo::bag_request;
    if (const auto known = TakeKnownBag()) return ReceivedItems(known->products);

    ServerConnection& server = *ServerConnection::Instance();
    if (fromPOM) {
        server.SendPOMBagRequest(pomId);
    } else if (IsTimedBag(bagCategory)) {
        const TimedBagManager::Bag& bag = TimedBagManager::Get()->currentSelectedBag;
        if (!bag) return ReceivedItems({});
        server.SendOpenReadyTimedBag(bag->slotId + 1);
    } else if (bagCategory != BagCategory::legendary) {
        server.SendBagRequest(static_cast<Request::bag_type>(WithoutPromo(bagCategory)),
                              *FromTimedBags ? Request::page_type::skill : Request::page_type::bags);
    }
}

void UIOpenBagPage::ReceivedItems(const std::vector<BagsProduct>& cards) {
    if (!stage->IsActive()) return;  // the bag has been removed meanwhile
    receivedProducts_ = BagRewardBadgeFilter::FilterBagsProducts(cards);
    BagsProduct::HoldMoney(receivedProducts_);
    CardContent::CountFromBefore(receivedProducts_);
    if (TutorialManager* tutorial = BagTutorial()) tutorial->Step();
    equipChanges_.Begin();
    itemsReceived = true;
    if (errorShown_) {  // the cards came after the error: hide the buttons until all cards are shown
        inputsEnabled = false;
        footerAnim->Play("footer_exit");
    }
    filling_.Stop();
    filling_ = BagAnim->StartRoutine(WillSetupAfterSpawn());
}

void UIOpenBagPage::OnFrame() {
    constexpr float kPatience = 10;  // seconds
    if (Input::PointerWentDown()) CheckTapOutsideCards();
    OnSwipeMove();
    UpdateHandHint();
    if (bagOpened && !itemsReceived && !errorShown_ && TimeManager::time() - bagOpenTime_ >= kPatience) {
        errorShown_ = true;
        ShowWaysOn();
        UIRoot::Instance()->ShowNetworkError(UINetworkError::MANUAL_DISCONNECT);
    }
}

// ---- After all cards have been shown

void UIOpenBagPage::ShowWaysOn() {
    Show(CollectEquipItemObj, false);
    footerAnim->Play("footer_enter");
    if (!footerButtons->Owner().IsActiveSelf()) {
        Show(footerButtons, true);
        footerButtons->Play("openbag_page_button_move_up");
    }
    EvaluateNextBagToOpen();
    inputsEnabled = true;
    Show(backButton, true);
    const TutorialManager* tutorial = TutorialManager::Get();
    Show(customizeButton, !*isInCareer && bagCategory != BagCategory::tutorial &&
                              (!tutorial || tutorial->GetStateDone(TutorialStates::OpenTimedBagsTutorial)));
}

void UIOpenBagPage::EvaluateNextBagToOpen() const {
    const std::optional<OpenBagSetupData>& plan = *openBagSetupData;
    const bool hasMore = ConfigurationManager::Instance()->AnotherBagButtonIsEnabled() && plan &&
                         plan->GetNextBagToOpen() && plan->GetNumberOfBagsToOpen() > 0;
    Show(openOtherBags, hasMore);
    if (!hasMore) return;
    ShowNumber(bagsQuantity, plan->GetNumberOfBagsToOpen());
    const OpeningFlowCriteria kinds = plan->GetVisibleOpeningFlowCriteria();
    const bool areAlike = kinds != OpeningFlowCriteria::AllBags;
    if (areAlike) bagImage->SetSprite(UIData::Get()->GetBagSprite(static_cast<BagCategory>(kinds)));
    Show(bagImage, areAlike);
    Show(multipleBagsImage, !areAlike);
}

void UIOpenBagPage::UpdateCustomizeBadge() const {
    if (auto* button = customizeButton->Get<UICustomizeButton>()) button->UpdateBadgeState();
}

void UIOpenBagPage::Signal_OpenAnotherBag() {
    UISound::Click();
    UISound::Play("menu_big_panel_close");
    UpdateEquippedItems();
    SetupOpenBagPage();
    OnPlayerDataReceived();
}

void UIOpenBagPage::Signal_OnSkillsRelease(const std::shared_ptr<Skill>& skill) {
    if (!inputsEnabled || !Press()) return;
    *UISkillsPanel::FromOpenBagPage = true;
    UIRoot::Instance()->ShowSkillsPanel(skill);
}

void UIOpenBagPage::OnSoftCurrencyPlusRelease() {
    if (inputsEnabled) UIManager::Get()->PushPopup("ShopScrollerPage");
}

void UIOpenBagPage::EnableCurrencyBar(CurrencyType costType) {
    CurrencyBarManager::Get()->EnableLerpingForType(costType == CurrencyType::HardCurrency);
}

void UIOpenBagPage::LoginWithFacebookWithPrize() {
    menus::LoginForPrize();
}

void UIOpenBagPage::OnClosePromoBagPropose() {
    Show(backButton, true);
    Show(customizeButton, !*isInCareer);
    UpdateCustomizeBadge();
}

// Closing the shop enables the page without Signal_OnShow. The bag has gone on meanwhile, but the page's animations
// have not: they jump to their end.
void UIOpenBagPage::OnEnable() {
    ToggleTapListeners(true);
    footerAnim->Sample(inputsEnabled ? "footer_enter" : "footer_exit", 1);
    footerButtons->Sample("openbag_page_button_move_up", 1);
}

void UIOpenBagPage::OnShopPopupAppearing() {
    CurrencyBarManager::Get()->HideCurrencyBar();
}

void UIOpenBagPage::OnShopPopupRemoved() {
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true);
}

void UIOpenBagPage::OnPlayerDataReceived() {
    if (UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar()) bar->UpdateInterface();
}
