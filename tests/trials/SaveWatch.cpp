// Whatever the player's side of the game counts as won must be in the save file by the end of that frame: then no kill,
// at any moment, loses it. And the bar with coins and cash must come to rest on what is saved. What isn't so is an
// error in the log.
#include <algorithm>
#include <map>
#include <string>

#include "app/PlayerData.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineBackendService.h"
#include "localbackend/OfflineStateFile.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

namespace {

enum : int { kCoins = -1, kCash = -2, kLevel = -3, kWins = -4 };  // beside the products' ids
using Goods = std::map<int, int64_t>;

Goods ShownGoods(const PlayerData& player) {
    const PlayerData::UserData& user = player.userData;
    Goods goods{
        {kCoins, user.softCurrency}, {kCash, user.hardCurrency}, {kLevel, user.Level()}, {kWins, user.gamesWon}};
    for (const auto& [id, product] : player.productsOwned)
        if (!PlayerData::ProductIsSoftCurrency(id) && !PlayerData::ProductIsHardCurrency(id))
            goods[id] = product.quantity;
    return goods;
}

Goods SavedGoods() {
    std::string text, problem;
    OfflineBackendState state;
    engine::Files::ReadText(OfflineBackendPersistence::SavePath(), text);
    OfflineStateFile::Read(text, state, problem);
    Goods goods{
        {kCoins, state.softCurrency}, {kCash, state.hardCurrency}, {kLevel, state.level}, {kWins, state.gamesWon}};
    for (const OfflineInventoryEntry& entry : state.inventory) goods[entry.productId] = entry.quantity;
    return goods;
}

std::string NameOf(int id) {
    constexpr const char* names[] = {"coins", "cash", "level", "wins"};
    return id < 0 ? names[-id - 1] : engine::Str("product ", id);
}

void CheckGains() {
    static Goods before;
    const PlayerData* player = PlayerData::Instance();
    if (!player || !player->dataPlayerReady || OfflineBackendPersistence::ShouldDeferSave("watch", false))
        return before.clear();
    Goods shown = ShownGoods(*player);
    if (!before.empty() && shown != before) {
        Goods saved = SavedGoods();
        for (const auto& [id, amount] : shown)
            if (amount > before[id] && amount > saved[id])
                engine::Log::Error(
                    engine::Str(NameOf(id), " rose from ", before[id], " to ", amount, ", saved is ", saved[id]));
    }
    before = std::move(shown);
}

// The amounts count up and down, and wait for what flies to them. Money that is held back doesn't show, nor does the
// prize of the wheel or of a new level before it is collected.
void CheckBar() {
    constexpr int patience = 20 * 60;  // frames
    static int wrongFrames = 0;
    const OfflineBackendService* backend = OfflineBackendService::Instance();
    const UICurrencyBar* bar = CurrencyBarManager::Get() ? CurrencyBarManager::Get()->CurrencyBar() : nullptr;
    const PlayerData* player = PlayerData::Instance();
    const auto shown = [](const engine::Text& text) { return engine::ScreenView::PlainText(text.GetText()); };
    const bool isRight =
        !backend || !bar || !bar->Owner().IsActive() || !player->dataPlayerReady ||
        UIRoot::Instance()->wheelPanel.IsActive() || UIManager::Get()->IsPopupInStack("LevelUpPopup") ||
        (shown(*bar->tfSoftCurrency) == shop::Grouped(player->WithoutHeld(false, backend->SavedCoins())) &&
         shown(*bar->tfHardCurrency) == shop::Grouped(player->WithoutHeld(true, backend->SavedCash())));
    wrongFrames = isRight ? 0 : wrongFrames + 1;
    if (wrongFrames == patience)
        engine::Log::Error(engine::Str("the bar shows ", shown(*bar->tfSoftCurrency), " and ",
                                       shown(*bar->tfHardCurrency), ", saved are ", backend->SavedCoins(), " and ",
                                       backend->SavedCash()));
}

const engine::AtPhase watchGains(engine::Phase::End, 0, &CheckGains);
const engine::AtPhase watchBar(engine::Phase::End, 0, &CheckBar);

}  // namespace
