#include "app/PlayerData.h"

#include <algorithm>
#include <limits>

#include "app/GameUtils.h"
#include "config/ConfigurationManager.h"
#include "core/Order.h"
#include "economy/types.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "net/ClientTriggersManager.h"
#include "net/ServerConnection.h"
#include "ui/UIManager.h"

using namespace engine;

DESCRIBE(PlayerData) {
    type.CreateOrder(CreateRank::Profile);
}

PlayerData* PlayerData::Instance() {
    return *instanceOf<PlayerData>;
}

void PlayerData::OnCreate() {
    *instanceOf<PlayerData> = this;
}

void PlayerData::Tell(std::string_view message, const Value& argument) const {
    if (UIManager* screens = UIManager::Get()) screens->Owner().Broadcast(message, argument);
}

// ---- Level

static std::string SavedLevelKey(const std::string& userId) {
    return "user_data_" + userId + "_slv";
}

int PlayerData::UserData::SavedLevel() const {
    return Settings::Shared().GetInt(SavedLevelKey(id));
}

void PlayerData::UserData::SetLevel(int value) {
    level_ = value;
    ClientTriggersManager* triggers = ClientTriggersManager::Get();
    int savedLevel = SavedLevel();
    if (value <= savedLevel || !triggers) return;
    constexpr int kMostTold = 1000;  // limits the loop: a server or a damaged setting may hold any number
    for (int level = std::clamp(savedLevel, 0, kMostTold) + 1; level <= std::min(value, kMostTold); ++level)
        triggers->Trigger(ClientTriggerEventType::LevelUp, true, {{"level", level}});
    Settings::Shared().SetInt(SavedLevelKey(id), value);
    Settings::Shared().Save();
}

void PlayerData::CacheExpData() {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    cachedExp = static_cast<float>(userData.xp);
    cachedXpToNextLevel = static_cast<float>(configuration ? configuration->GetXPToNextLevel() : 0);
}

// ---- Currencies

static void Change(uint64_t& balance, uint64_t& previous, int64_t by) {
    previous = balance;
    if (by < 0)
        balance -= std::min<uint64_t>(balance, -by);
    else
        balance += std::min<uint64_t>(by, std::numeric_limits<uint64_t>::max() - balance);
}
static void ChangeCash(PlayerData::UserData& user, int64_t by) {
    Change(user.hardCurrency, user.prevHardCurrency, by);
    user.hardCurrency = std::min<uint64_t>(user.hardCurrency, std::numeric_limits<int32_t>::max());
}

void PlayerData::AddSoftCurrency(int quantity) {
    Change(userData.softCurrency, userData.prevSoftCurrency, quantity);
}
void PlayerData::AddHardCurrency(int quantity) {
    ChangeCash(userData, quantity);
}
void PlayerData::SpendSoftCurrency(int quantity) {
    Change(userData.softCurrency, userData.prevSoftCurrency, -int64_t{quantity});
}
void PlayerData::SpendHardCurrency(int quantity) {
    ChangeCash(userData, -int64_t{quantity});
}

bool PlayerData::CanAfford(CurrencyType currencyType, int amount) const {
    uint64_t price = static_cast<uint64_t>(int64_t{amount});  // a negative amount becomes a huge price
    switch (currencyType) {
        case CurrencyType::SoftCurrency:
            return GameUtils::IsCurrencyOver(userData.softCurrency) || userData.softCurrency >= price;
        case CurrencyType::HardCurrency:
            return userData.hardCurrency >= price;
        default:
            return false;
    }
}

uint64_t PlayerData::WithoutHeld(bool isHardCurrency, uint64_t total) const {
    const int held = isHardCurrency ? cashRewardStillToBeCollected_ : coinsRewardStillToBeCollected_;
    return total - std::min<uint64_t>(total, std::max(held, 0));
}

void PlayerData::TakeBalance(bool isHardCurrency, uint64_t total) {
    const uint64_t shown = WithoutHeld(isHardCurrency, total);
    if (isHardCurrency)
        userData.hardCurrency = userData.prevHardCurrency = shown;
    else
        userData.softCurrency = userData.prevSoftCurrency = shown;
}

void PlayerData::OnCareerServerRewardReceived(bool isHardCurrency, int amount) {
    int& reward = isHardCurrency ? cashRewardStillToBeCollected_ : coinsRewardStillToBeCollected_;
    reward = static_cast<int>(std::min<int64_t>(int64_t{reward} + amount, std::numeric_limits<int>::max()));
}
void PlayerData::OnCareerClientRewardCollected(bool isHardCurrency, int amount) {
    int& reward = isHardCurrency ? cashRewardStillToBeCollected_ : coinsRewardStillToBeCollected_;
    reward = std::max(0, reward - amount);
}

// ---- The server's clock. Matches are timed by it, so it must not jump when the device's clock is changed.

static double SinceBootMs() {
    return Time::SinceBoot() * 1000;
}

void PlayerData::SyncClientAndServerTime(uint64_t serverTimestamp) {
    constexpr uint64_t kYear10000 = 253'402'300'800'000;
    if (serverTimestamp >= kYear10000) return;  // not a valid date: saved waiting times would be computed from it
    const ServerConnection* connection = ServerConnection::Instance();
    int underway = connection ? ToInt(connection->lastRTT_LERP * 0.5f) : 0;
    serverTimestampOnConnection_ = static_cast<double>(serverTimestamp) - underway;
    clientTimestampOnConnection_ = SinceBootMs();
}

double PlayerData::currentServerUnixTimestamp() {
    const PlayerData* data = Instance();
    if (!data || data->serverTimestampOnConnection_ == 0) return static_cast<double>(Time::UnixMilliseconds());
    return data->serverTimestampOnConnection_ + (SinceBootMs() - data->clientTimestampOnConnection_);
}

DateTime PlayerData::currentServerDateTime() {
    return DateTime::UnixEpoch() + TimeSpan::FromMilliseconds(static_cast<int64_t>(currentServerUnixTimestamp()));
}
