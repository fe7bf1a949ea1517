// Everything that the player's side of the game counts as won must be in the save file by the end of that frame, so
// that no kill can lose it. The bar with coins and cash must come to rest on the saved balance. When the main page is
// open with nothing left to show, he must have all that is saved. Logs an error otherwise.
#include <algorithm>
#include <map>
#include <string>

#include "app/PlayerData.h"
#include "core/text/StringUtils.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "localbackend/economy/OfflineCardLadder.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineBackendService.h"
#include "localbackend/OfflineStateFile.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

namespace {

enum : int { kCoins = -1, kCash = -2, kLevel = -3, kWins = -4 };  // keys like the products' ids, which are positive
using Goods = std::map<int, int64_t>;

bool IsSaving(const PlayerData* player) {
    return player && player->dataPlayerReady && !OfflineBackendPersistence::ShouldDeferSave("watch", false);
}

Goods ShownGoods(const PlayerData& player) {
    const PlayerData::UserData& user = player.userData;
    Goods goods{
        {kCoins, user.softCurrency}, {kCash, user.hardCurrency}, {kLevel, user.Level()}, {kWins, user.gamesWon}};
    for (const auto& [id, product] : player.productsOwned)
        if (!PlayerData::ProductIsSoftCurrency(id) && !PlayerData::ProductIsHardCurrency(id))
            goods[id] = product.quantity;
    return goods;
}

OfflineBackendState SavedState() {
    std::string text, problem;
    OfflineBackendState state;
    engine::Files::ReadText(OfflineBackendPersistence::SavePath(), text);
    OfflineStateFile::Read(text, state, problem);
    return state;
}

Goods SavedGoods(const OfflineBackendState& state) {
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
    if (!IsSaving(player)) return before.clear();
    Goods shown = ShownGoods(*player);
    if (!before.empty() && shown != before) {
        Goods saved = SavedGoods(SavedState());
        for (const auto& [id, amount] : shown)
            if (amount > before[id] && amount > saved[id])
                engine::Log::Error(
                    engine::Str(NameOf(id), " rose from ", before[id], " to ", amount, ", saved is ", saved[id]));
    }
    before = std::move(shown);
}

// The shown amounts count up and down, and wait for coins that fly to them. They don't include money that is held back,
// nor the prize of the wheel or of a new level before it is collected.
void CheckBar() {
    constexpr int patience = 20 * 60;  // frames
    static int wrongFrames = 0;
    const OfflineBackendService* backend = OfflineBackendService::Instance();
    const UICurrencyBar* bar = CurrencyBarManager::Get() ? CurrencyBarManager::Get()->CurrencyBar() : nullptr;
    const PlayerData* player = PlayerData::Instance();
    const auto shown = [](const engine::Text& text) { return engine::ScreenView::PlainText(text.GetText()); };
    const auto shows = [&](const engine::Text& text, uint64_t amount) {
        return shown(text) == Vosk::Core::StringUtils::FormatGroupSeparator(amount);
    };
    const bool isRight = !backend || !bar || !bar->Owner().IsActive() || !player->dataPlayerReady ||
                         UIRoot::Instance()->wheelPanel.IsActive() ||
                         UIManager::Get()->IsPopupInStack("LevelUpPopup") ||
                         UIRoot::Instance()->careerRefillPanel.IsActive() ||  // a new level waits until it is closed
                         (shows(*bar->tfSoftCurrency, player->WithoutHeld(false, backend->SavedCoins())) &&
                          shows(*bar->tfHardCurrency, player->WithoutHeld(true, backend->SavedCash())));
    wrongFrames = isRight ? 0 : wrongFrames + 1;
    if (wrongFrames == patience)
        engine::Log::Error(engine::Str("the bar shows ", shown(*bar->tfSoftCurrency), " and ",
                                       shown(*bar->tfHardCurrency), ", saved are ", backend->SavedCoins(), " and ",
                                       backend->SavedCash()));
}

// Compares a ball's or a skill's level and cards.
template <class Thing>
void CompareCards(Goods& shown, Goods& saved, const OfflineBackendState& state, const Thing& thing) {
    const OfflineCardLadder ladder(thing);
    const auto [level, cards] = ladder.Read(state);
    if (cards == 0 && thing.Quantity == 0) return;  // what everybody has isn't saved
    shown[ladder.id] = thing.Level, shown[ladder.cardsId] = thing.Quantity;
    saved[ladder.id] = level, saved[ladder.cardsId] = cards;
}

void CheckRest() {
    constexpr int rest = 3 * 60;  // frames
    static int restingFrames = 0;
    const PlayerData* player = PlayerData::Instance();
    const UIManager* screens = UIManager::Get();
    const bool rests = IsSaving(player) && screens && screens->ActivePageName() == "MainPage" &&
                       !screens->FrontPopup() && !UIRoot::Instance()->GetFrontPanel(false) && UIRoot::InputsEnabled();
    restingFrames = rests ? restingFrames + 1 : 0;
    if (restingFrames != rest) return;

    constexpr int spins = OfflineCurrencyHelper::DailySpinProductId;  // what has a higher id is used when it is bought
    const OfflineBackendState state = SavedState();
    Goods shown = ShownGoods(*player), saved = SavedGoods(state);
    std::erase_if(shown, [](const auto& entry) { return PlayerData::ProductIsBag(entry.first); });  // all ever bought
    for (const auto& [id, bag] : player->bagsOwned) {
        shown[id] = bag.quantity;
        saved.try_emplace(id, 0);
    }
    shown[spins] = player->GetDailySpinLeft();
    for (const auto& ball : BallsManager::Get()->GetBallList()) CompareCards(shown, saved, state, *ball);
    for (const auto& skill : SkillsManager::Get()->GetAllSkills()) CompareCards(shown, saved, state, *skill);
    for (const auto& [id, amount] : saved)
        if (id <= spins && shown[id] != amount)
            engine::Log::Error(engine::Str("he has ", shown[id], " of ", NameOf(id), ", saved are ", amount));
}

const engine::AtPhase watchGains(engine::Phase::End, 0, &CheckGains);
const engine::AtPhase watchBar(engine::Phase::End, 0, &CheckBar);
const engine::AtPhase watchRest(engine::Phase::End, 0, &CheckRest);

}  // namespace
