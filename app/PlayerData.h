#pragma once
// The one profile of the signed-in player: who it is, coins and cash, and all that is owned. A session fills it; from
// then on features change currencies and goods only through the operations here. No balance falls below 0 or overflows.
// Sources by theme: PlayerData_Session, PlayerData_Products, PlayerData_Competitions.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/PerRun.h"
#include "protocol/create_session.h"
#include "protocol/tier_info.h"
#include "protocol/user_info_update.h"

enum class CurrencyType;
namespace engine {
class Sprite;
class Texture;
class Value;
}  // namespace engine

class PlayerData : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;
    using UpdateType = vazizo::user_info_update::type_enum;

    struct LoginData {  // holds secrets: never log it
        vazizo::create_session::realm_enum realm{};
        std::string push_notification_token, authentication_token, alternate_token, username, password;
        bool offlineMode = false;
    };

    struct UserData {
        uint64_t hardCurrency = 0, softCurrency = 0;          // cash and coins
        uint64_t prevHardCurrency = 0, prevSoftCurrency = 0;  // before the last change: screens count up from there
        std::string diplay_name, user_name;                   // the name as shown, and as the server has it
        std::string id;
        uint64_t session_id = 0;
        int xp = 0;
        Picture avatar;
        int gamesWon = 0, gamesPlayed = 0, tournaments_played = 0, tournaments_won = 0;
        std::string country_code;
        uint64_t total_winnings = 0;
        int goals_scored = 0, win_streak = 0, best_win_streak = 0, loss_streak = 0;
        std::string best_result_atkdef, best_result_shooting;
        uint32_t league = 0;
        engine::OrderedMap<int, int> purchaseHistory;  // how many of each product
        std::string best_shots, best_ad;
        int best_rank_global = 0, best_rank_country = 0;

        int Level() const { return level_; }
        void SetLevel(int value);  // tells the server of each level that this player reaches for the first time
        int SavedLevel() const;    // the highest level that the server has been told

    private:
        int level_ = 0;
    };

    struct ProductInfo {
        int id = -1;
        int quantity = -1;
        bool isEquipped = false;
        bool isNew = false;
    };

    // An amount that a reward shows.
    struct CurrencyPrize {
        int quantity = 0;
        bool isHardCurrency = false;
    };

    static PlayerData* Instance();
    static inline engine::PerRun<int> MORE_UNLOCK_LEVEL{2};
    static inline engine::PerRun<bool> hasToResetLocalProduct;  // set by social network login and logout; never read

    LoginData loginData;
    UserData userData;
    std::vector<vazizo::tier_info> tiersInfo;
    engine::OrderedMap<int, ProductInfo> productsOwned, bagsOwned;  // by product id
    int dailySpinOwned = 0, premiumLuckyShotOwned = 0;

    bool dataPlayerReady = false;  // a session has filled it
    bool userInfoReady = false;    // the player's statistics have come as well
    bool avatarReceived = false;

    // ==== Session

    void Initialize(const vazizo::session_state& session);
    void initializeForOffline();  // balls and skills for practice without a session
    void OnClientDisconnectReceived();
    void ApplyDisplayNameFromServer(const std::string& displayName);
    std::string GetLocalPlayerMatchLabel() const;  // "You"
    vazizo::user_data GetAsUser_data() const;      // what others see of the player
    static std::string GetPPUserDataId();          // id of the last player on this device
    static void SetPPUserDataId(std::string_view userId);

    void CacheExpData();  // call it before a match: the results count up from these values
    float cachedExp = 0, cachedXpToNextLevel = 0;

    // Callbacks of the picture downloads. They broadcast "OnPlayerAvatarReceived" with the user data to all screens.
    void ApplyLocalAvatarSprite(const Picture& picture);
    void OnImageReceived(const Picture& picture);
    void OnImageReceived(const std::shared_ptr<engine::Texture>& texture);
    void OnImageReceivedFailed(const std::string& url);

    // ==== The server's clock

    void SyncClientAndServerTime(uint64_t serverTimestamp);  // Unix milliseconds
    // The device's time until a server has sent its own.
    static double currentServerUnixTimestamp();  // milliseconds
    static engine::DateTime currentServerDateTime();

    // ==== Currencies

    void AddSoftCurrency(int quantity);
    void AddHardCurrency(int quantity);
    void SpendSoftCurrency(int quantity);  // ask CanAfford first
    void SpendHardCurrency(int quantity);
    bool CanAfford(CurrencyType currencyType, int amount) const;

    // Takes over the balance that a server or the local backend reports, less the money that is held.
    void TakeBalance(bool isHardCurrency, uint64_t total);
    uint64_t WithoutHeld(bool isHardCurrency, uint64_t total) const;

    // Money that is held: credited already, but still to be collected on screen. Only HeldMoney changes it.
    void OnCareerServerRewardReceived(bool isHardCurrency, int amount);
    void OnCareerClientRewardCollected(bool isHardCurrency, int amount);
    int CashRewardStillToBeCollected() const { return cashRewardStillToBeCollected_; }
    int CoinsRewardStillToBeCollected() const { return coinsRewardStillToBeCollected_; }
    int SessionCount() const { return sessionCount_; }

    // ==== Products. The pointers hold until something is added or removed.

    bool OwnProduct(int productId) const { return productsOwned.contains(productId); }
    const ProductInfo* GetProductInfo(int id) const { return productsOwned.Find(id); }  // nullptr: not owned
    void IncreaseProductQuantity(int productId, int increase);
    // One change that the server reports; `productId` is a purchase id, or a product id as text.
    void UpdateProduct(std::string_view productId, UpdateType type, int finalAmount);
    void OnNewItemReceived(int productId, int quantity, bool skipCurrencies);

    const ProductInfo* GetBagsInfo(int id) const { return bagsOwned.Find(id); }
    void UpdateBagsOwned(int id, int quantity);                      // adds `quantity`
    void UpdateBags(const std::vector<vazizo::product_info>& bags);  // sets the owned quantities; removes unlisted bags

    int GetDailySpinLeft() const { return dailySpinOwned; }
    void SetDailySpinOwned(int quantity) { dailySpinOwned = quantity; }
    void UpdateDailySpinOwned(int quantity);  // adds `quantity`, which may be negative
    int GetPremiumLuckyShotOwned() const { return premiumLuckyShotOwned; }
    void SetPremiumLuckyShotOwned(int quantity) { premiumLuckyShotOwned = quantity; }
    void UpdateLuckyShotOwned(int quantity);

    int GetPurchaseHistory(int productId) const;
    void UpdatePurchaseHistory(int productId, int quantity) { userData.purchaseHistory[productId] += quantity; }
    vazizo::tier_info GetTierInfo(int tierIndex) const;

    // What a product id stands for.
    static constexpr bool ProductIsCustomizationItem(int id) { return id >= 0 && id < 3000; }
    static constexpr bool ProductIsBag(int id) { return (id >= 3000 && id <= 3002) || (id >= 3100 && id <= 3200); }
    static constexpr bool ProductIsBall(int id) { return id >= 5000 && id < 6000; }
    static constexpr bool ProductIsBallQuantity(int id) { return id >= 6000 && id < 7000; }  // cards of a ball
    static constexpr bool ProductIsSoftCurrency(int id) { return id == 8000; }
    static constexpr bool ProductIsHardCurrency(int id) { return id == 8001; }
    static constexpr bool ProductIsSkill(int id) { return id >= 9000 && id < 9500; }
    static constexpr bool ProductIsSkillQuantity(int id) { return id >= 9500 && id < 10'000; }  // cards of a skill
    static constexpr bool ProductIsVipPass(int id) { return id >= 15'000 && id < 20'000; }
    static constexpr bool ProductIsPomItem(int id) { return id >= 40'000 && id < 50'000; }  // in a progressive offer
    static constexpr bool ProductIsSpecialEventItem(int id) { return id >= 50'000 && id < 60'000; }
    static constexpr bool ProductIsSpecialEventTicket(int id) { return id >= 50'000 && id <= 50'999; }
    static constexpr bool ProductIsPromotion(int id) { return id >= 60'000 && id < 62'000; }
    static constexpr bool ProductIsRandomPlaceholder(int id) { return id >= 70'000 && id < 70'100; }
    static constexpr bool ProductIsDailySpin(int id) { return id == 99'990; }
    static constexpr bool ProductIsPremiumLuckyShot(int id) { return id == 99'991; }
    static constexpr bool ProductIsCupItem(int id) { return id >= 5'000'001 && id < 5'100'000; }

    // ==== The last competition's results

    static void SaveCompetitionResult(uint32_t competitionId, const vazizo::leaderboard_result_info_list& list);
    // Returns false and changes nothing if the saved results are of another competition. `type` is one of
    // leaderboard_result::result_type. `aux` gets the code of a country's leaderboard, or the number of a league's.
    static bool GetCompetitionResult(int competitionId, int type, std::vector<vazizo::leaderboard_entry>& list,
                                     std::string& aux);

    void OnCreate() override;

private:
    static std::string ShownName(const std::string& userName);
    void InitializeRealmData(const vazizo::session_state& session);
    void InitializeUserData(const vazizo::session_state& session);
    void InitializeAvatar();
    void InitializeAllProducts(const vazizo::session_state& session);
    void RequestAvatar(const std::string& url, int textureSize);
    void TakeProduct(std::string_view productId, int finalAmount);
    void Tell(std::string_view message, const engine::Value& argument) const;  // to all screens

    int cashRewardStillToBeCollected_ = 0, coinsRewardStillToBeCollected_ = 0;
    int sessionCount_ = 0;                                                      // a new one voids HeldMoney
    double serverTimestampOnConnection_ = 0, clientTimestampOnConnection_ = 0;  // Unix time, and since boot, in ms
};
