#pragma once
// The page on which bags are opened: a swipe opens the zip, cards fly out, and taps turn them over.
//
// To open it, choose the mode, set UIShopPopup::SelectedBagCategory and the flag below that tells where the bag comes
// from, and go to "OpenBagPage". The flags hold until the page is left.
// Sources: UIOpenBagPage (the flow), _Stage (camera, bag and swipe), _Tokens (the cards), _Leaving.
#include <memory>
#include <optional>
#include <vector>

#include "economy/bags/BagEquipChanges.h"
#include "economy/bags/OpenBagSetupData.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "economy/rewards/UICustomRewardPage.h"
#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "engine/ui/RectTransform.h"

class AnimatedTextUpdater;
class EquipToken;
class SpecialEventTicketItem;
class UIFloatingImageController;
struct BallObj;
struct Skill;
namespace engine {
class Animator;
class ClipPlayer;
class Sprite;
class Text;
class Texture;
class UIImage;
}  // namespace engine

class UIOpenBagPage : public UICustomRewardPage, public engine::SizeListener {
public:
    using Object = engine::Ref<engine::SceneObject>;
    template <class T>
    using Mark = engine::PerRun<T>;
    enum class TokenSpawnSetups { Invalid = -1, _1Tokens = 1, _2Tokens, _3Tokens, _4Tokens };

    // ==== Where the bag comes from
    static inline Mark<std::string> prevPage;
    static inline Mark<std::string> desiredShopSectionOnBack{"Bags"};
    static inline Mark<bool> isInCareer, fromGifgBag, FromTimedBags, FromReward, FromSpinAndWin, FromVideoAds,
        FromLuckyShot, FromDailyDeal, FromCupRewardPage;
    static inline Mark<bool> FromSkillsPanel, FromSkillsInvitePanel, FromBallsPanel, isShopFromCustomizeBag,
        isShopBackToSkillsPanel, isShopBackToBallsPanel, isShopBackToTimedBagsPanel, isShopFromMinigamesMenu,
        isShopFromRedirectBag;                        // kept for the older shop
    static inline Mark<bool> promoBagFromBackButton;  // closing the offer of one more bag also leaves the page
    // Bags whose cards are known already; each is shown once.
    static inline Mark<std::optional<SpinAndWinBagReward>> LastSpinEnadWinBagReward, LastVideoAdsBagReward,
        LastLuckyShotBagReward;
    static inline Mark<std::optional<OpenBagSetupData>> openBagSetupData;  // several bags in a row

    static void SetOpenSingleBagMode() { openBagSetupData->reset(); }
    static void SetOpenMultipleBagMode(OpenBagSetupData plan) { *openBagSetupData = std::move(plan); }
    void ParseData(const std::string& rewardTable) override;

    // ==== Set by the scene
    Object backButton, customizeButton, openOtherBags, CollectEquipItemObj;
    engine::Ref<engine::Text> tfOpenBag, tfCollect, bagsQuantity;
    engine::Ref<engine::UIImage> bagImage, multipleBagsImage, ticketLogo;
    engine::Ref<engine::ClipPlayer> footerAnim, footerButtons, handAnim;
    engine::Ref<AnimatedTextUpdater> ticketCount;
    engine::Ref<UIFloatingImageController> currencyFlyers;
    std::shared_ptr<const engine::Sprite> softCurrencySprite, hardCurrencySprite;

    Object stage;  // all that the match's camera draws while the page is open
    Object BagObject, BagGlow;
    engine::Ref<engine::Animator> BagAnimNormal, BagAnimCheap;  // the cheap model is for timed bags
    Object ZipEffectNormal, ZipEffectTimed;
    Object StartTokenPosNormal, StartTokenPosCheap;  // with the light of each category as a child
    std::vector<std::shared_ptr<engine::Texture>> bagTextures, timedBagTextures;  // by category
    Object EquipTokensPositionsObj, TicketTokensPositionsObj;  // a child for each layout, with its places as children
    Object equipTokenTemplate, ticketTemplate;
    float avoidCustomizeTokensBefore = 4;  // seconds after the opening; pictures that load late appear only then

    // ==== The flow: UIOpenBagPage.cpp
    BagCategory bagCategory = BagCategory::common;
    bool backClose = true;  // hiding the page also removes the bag and its cards
    bool bagOpened = false, itemsReceived = false;
    bool inputsEnabled = false;  // the buttons work: all cards have been shown, or none came
    bool isCheat = false;        // no cards are shown

    void Signal_OnShow() override;
    void SetupOpenBagPage();  // prepares the next bag
    engine::Routine SetupOpenBagPageDelayed();
    void OpenBag();
    bool isBagOpened() const { return bagOpened; }
    void ReceivedItems(const std::vector<BagsProduct>& cards);

    void Signal_OpenAnotherBag();
    void Signal_OnSkillsRelease(const std::shared_ptr<Skill>& skill);
    void OnSoftCurrencyPlusRelease();
    void OnHardCurrencyPlusRelease() { OnSoftCurrencyPlusRelease(); }
    void EnableCurrencyBar(CurrencyType costType);
    void LoginWithFacebookWithPrize();
    void OnClosePromoBagPropose();
    void OnShopPopupAppearing();
    void OnShopPopupRemoved();
    void OnPlayerDataReceived();

    // ==== Camera, bag and swipe: _Stage.cpp
    engine::Ref<engine::Animator> BagAnim;  // these three are of the model in use
    Object ZipEffect, StartTokenPos;

    void ConfigureBagToOpen();
    void SetNormalBagAnimations();
    void SetCheapBagAnimations();
    void ResetBagAnim();
    void PlayBagAnim();
    void OnSwipeBagBegin();
    void OnSwipeMove();
    void OnSwipeBagEnd(bool canOpenBag);
    void ResetSwipeState();

    // ==== The cards: _Tokens.cpp
    const std::vector<engine::Ref<EquipToken>>& getTokenList() const { return tokens_; }
    std::vector<EquipToken*> EquipTokens() const;
    int equipTokensCount() const { return static_cast<int>(spawnSetup_); }
    int GetExpectedRewardTokenCount() const;
    bool isBagCardsReady() const;
    bool isBagCardOpen() const;
    void TapCards();  // turns over the next closed card
    void ClearEquipTokens();
    void ToggleEquipTokens(bool shown);
    static void ToggleTapListeners(bool enabled);
    void ToggleCurrencyAnim(const EquipToken& token, bool on);
    void StopBagRewardCoroutine();

    void OnEquipTokenShown(EquipToken& token);
    void OnEquipItem(EquipToken& token);
    void UpdateEquippedItems();
    void Signal_OnTicketItemRelease();
    static void CountCardsForAchievements(BagCategory category, size_t cards, const std::vector<EquipToken*>& tokens);
    static void SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball);  // ignores nullptr

    // ==== Leaving: _Leaving.cpp
    void Signal_OnBackRelease();
    void Signal_OnCustomizeRelease();
    void Signal_OnHide() override;
    void Hide();  // call it before showing the page again

    void OnFrame() override;
    void OnSizeChanged() override;
    void OnEnable() override;
    void OnDisable() override { ResetSwipeState(); }

private:
    void BorrowCurrencyBar() const;
    void SetupOpenBagPageInternal();
    void AskForCards();
    void ShowWaysOn();
    void EvaluateNextBagToOpen() const;
    void UpdateCustomizeBadge() const;

    void PrepareStage();
    void FitStage() const;
    void RestoreStage();
    static void RewindCamera();
    void UseModel(engine::Animator& model, engine::SceneObject* zipEffect, engine::SceneObject* start,
                  const std::shared_ptr<engine::Texture>& texture);
    void PullZip(float share) const;
    void UpdateHandHint();
    void StopHandHint();

    int ConfiguredCardCount() const;
    void RetrieveTokensSpawnPositions(int count);
    void AddToken();
    engine::Routine SpawnTokens();
    engine::Routine BagReward();
    void SendToken(size_t index);
    void AlignTokensWithReceivedItems();
    engine::Routine WillSetupAfterSpawn();
    bool SetupToken(size_t index, bool logs);  // false: its picture isn't loaded yet
    void SetupTicket();
    void OnTicketArrived();
    void CheckTapOutsideCards();
    engine::Routine CountAfterFlyers(bool isCash) const;
    void SendBagOpenAchievementEvent() const;
    void SendBagCloseAchievementEvent() const;

    void BackToOrigin();
    static void BackToCupEvent();
    static void BackToShop(const std::string& section);
    void CloseBag(bool endsBag);

    int customCardCount_ = 4;  // cards in the bag of a promotion
    double bagOpenTime_ = 0;   // game time
    bool errorShown_ = false;

    struct CameraSettings {
        float fieldOfView, order;
    };
    std::optional<CameraSettings> cameraBefore_;
    double handActivationTimer_ = -1;  // game time; below 0: no hint
    bool swipingBag_ = false;
    engine::Vector2 startSwipePos_, currentSwipePos_;  // pixels
    double startSwipeTime_ = 0;
    float accumulatedX_ = 0;

    std::vector<BagsProduct> receivedProducts_;  // all that the bag gave
    std::vector<BagsProduct> cards_;             // the received products that have a token, in the same order
    std::vector<engine::Ref<EquipToken>> tokens_;
    TokenSpawnSetups spawnSetup_ = TokenSpawnSetups::Invalid;
    std::vector<Object> tokenPositions_;
    Object ticketPosition_;
    engine::Ref<SpecialEventTicketItem> ticket_;
    bool tokensInstantiated_ = false, tokensSent_ = false, toLateForTicket_ = false;
    bool noCardShown_ = false, allTokenShown_ = false;
    size_t tokenShownCount_ = 0;
    engine::RoutineHandle spawning_, bagReward_, filling_;  // run on the bag: they go on while the shop covers the page
    BagEquipChanges equipChanges_;
    bool equippedItemsUpdated_ = false;
};
