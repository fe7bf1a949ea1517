#include "economy/timedbags/TimedBagManager.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/UIInfoTimedBagsPanel.h"
#include "economy/timedbags/UITimedBagItem.h"
#include "economy/timedbags/UITimedBagsBar.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/start_timed_bag_for_slot_response.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(TimedBagManager) {
    METHODS(FullSlotsNumber, IsThereBagOpening, IsThereBagReady, CurrentOpeningPrice);
    METHODS(AskForTimedBagCheat, removeTenMinnutesCheat, getTimedBag);
}

// ---- Slots

// A locked bag; nullptr if the configuration has no such kind.
static TimedBagManager::Bag MakeTimedBag(int id) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto data = configuration ? configuration->GetTimedBagInfo(id) : nullptr;
    return data ? std::make_shared<TimedBag>(TimedBag{.timeMax = data->TimeMax, .data = data}) : nullptr;
}

static void TakeTimesOf(const vazizo::user_timed_bag& told, TimedBag& bag) {
    bag.expirationTimeReceived = static_cast<int>(told.expiration_time);
    bag.remainingTimeReceived = static_cast<int>(told.seconds_remaining);
}

void TimedBagManager::Initialize() {
    BagsSlots = {};
    currentOpeningBag = currentBagReady = currentSelectedBag = nullptr;
    deadline_ = -1;
}

void TimedBagManager::Initialize(const std::vector<vazizo::user_timed_bag>& userTimedBagList) {
    using Status = vazizo::user_timed_bag::status_enum;

    Initialize();
    for (const vazizo::user_timed_bag& told : userTimedBagList) {
        if (told.status == Status::empty || told.slot < 1 || told.slot > kSlots) continue;
        Bag bag = MakeTimedBag(static_cast<int>(told.id));
        if (!bag) continue;
        bag->slotId = told.slot - 1;
        BagsSlots[bag->slotId] = bag;
        if (told.status == Status::collected) continue;

        TakeTimesOf(told, *bag);
        bool isWaiting = told.status == Status::waiting && bag->remainingTimeReceived > 0;
        bag->state = isWaiting ? TimedBagState::waiting : TimedBagState::ready;
        if (!isWaiting) continue;
        currentOpeningBag = bag;
        StartTimer(bag->remainingTimeReceived);
    }
}

bool TimedBagManager::AddBagInSlot(int id) {
    return AddBagInSlot(MakeTimedBag(id));
}

bool TimedBagManager::AddBagInSlot(const Bag& tBag) {
    if (!tBag || !checkFreeSlots()) return false;
    auto slot = std::ranges::find(BagsSlots, Bag());
    tBag->slotId = static_cast<int>(slot - BagsSlots.begin());
    lastBagWon = *slot = tBag;
    return true;
}

void TimedBagManager::RemoveBagInSlot(Bag bag) {
    if (!bag) return;
    std::ranges::replace(BagsSlots, bag, Bag());
    if (bag == currentOpeningBag) {
        currentOpeningBag = nullptr;
        deadline_ = -1;
    }
    if (bag == currentBagReady) currentBagReady = nullptr;
    currentSelectedBag = nullptr;
    CompactBagSlots();
    RefreshTimedBagUi();
}

void TimedBagManager::CompactBagSlots() {
    std::ranges::stable_partition(BagsSlots, [](const Bag& bag) { return bag != nullptr; });
    for (int slot = 0; slot < kSlots && BagsSlots[slot]; ++slot) BagsSlots[slot]->slotId = slot;
    getCurrentOpeningBag();
    getCurrentReadyBag();
}

void TimedBagManager::RefreshTimedBagUi() {
    const UIRoot* root = UIRoot::Instance();
    if (root && root->MainPage.IsActive() && root->MainPage->timedBagsBar)
        root->MainPage->timedBagsBar->SetupTimedBagItems(false);
}

int TimedBagManager::FullSlotsNumber() const {
    return *AreTimedBagsEnabled ? kSlots - static_cast<int>(std::ranges::count(BagsSlots, Bag())) : 0;
}

bool TimedBagManager::checkFreeSlots() const {
    return *AreTimedBagsEnabled && FullSlotsNumber() < kSlots;
}

TimedBagManager::Bag TimedBagManager::FirstBag(TimedBagState state) const {
    if (!*AreTimedBagsEnabled) return nullptr;
    auto found = std::ranges::find_if(BagsSlots, [&](const Bag& bag) { return bag && bag->state == state; });
    return found == BagsSlots.end() ? nullptr : *found;
}

bool TimedBagManager::IsThereBagOpening() {
    Bag bag = FirstBag(TimedBagState::waiting);
    if (bag) currentOpeningBag = bag;
    return bag != nullptr;
}

bool TimedBagManager::IsThereBagReady() {
    Bag bag = FirstBag(TimedBagState::ready);
    if (bag) currentBagReady = bag;
    return bag != nullptr;
}

TimedBagManager::Bag TimedBagManager::getCurrentOpeningBag() {
    return *AreTimedBagsEnabled && (currentOpeningBag || IsThereBagOpening()) ? currentOpeningBag : nullptr;
}

TimedBagManager::Bag TimedBagManager::getCurrentReadyBag() {
    return *AreTimedBagsEnabled && (currentBagReady || IsThereBagReady()) ? currentBagReady : nullptr;
}

// ---- Unlocking

void TimedBagManager::SendStartTimedBag(const Bag& bag) {
    ServerConnection* connection = ServerConnection::Instance();
    if (!bag || bag == currentOpeningBag || !connection) return;
    if (std::ranges::find(BagsSlots, bag) == BagsSlots.end()) return;
    currentOpeningBag = bag;
    connection->SendStartTimedBag(bag->slotId + 1);
}

const vazizo::user_timed_bag* TimedBagManager::FindTimedBagInResponse(
    const vazizo::start_timed_bag_for_slot_response& response, int slotOneBased) {
    auto found = std::ranges::find(response.user_timed_bags, slotOneBased, &vazizo::user_timed_bag::slot);
    return found == response.user_timed_bags.end() ? nullptr : &*found;
}

static UIInfoTimedBagsPanel* OpenTimedBagPanel() {
    const UIRoot* root = UIRoot::Instance();
    if (!root || !root->infoTimedBagPanel.IsActive()) return nullptr;
    return root->infoTimedBagPanel.Object()->Get<UIInfoTimedBagsPanel>();
}

static void EndWaitingForUnlock() {
    const UIRoot* root = UIRoot::Instance();
    if (!root) return;
    if (UIInfoTimedBagsPanel* panel = OpenTimedBagPanel()) panel->OnClosePanel();
    if (root->RewardPage.IsActive()) root->RewardPage->ToggleLoading(false);
    if (root->MainPage.IsActive()) {
        root->MainPage.Object()->Send("UpdateInterface");
        root->MainPage->ToggleLoading(false);
    }
}

void TimedBagManager::receivedStartTimedBagResponse(const vazizo::start_timed_bag_for_slot_response& response) {
    Bag bag = currentOpeningBag;
    if (response.result == vazizo::start_timed_bag_for_slot_response::result_enum::success) {
        if (bag && !response.user_timed_bags.empty()) {
            const vazizo::user_timed_bag* told = FindTimedBagInResponse(response, bag->slotId + 1);
            TakeTimesOf(told ? *told : response.user_timed_bags[0], *bag);
            StartTimer(bag->remainingTimeReceived);
            ChangeOpeningBag(bag, TimedBagState::waiting);
        }
        if (TutorialManager* tutorials = TutorialManager::Get()) tutorials->EnsureOpenTimedBagTutorialAfterUnlock();
        if (TutorialManager::IsTutorialBag(bag.get())) RefreshTimedBagUi();  // hides the button that opens it early
    } else if (bag) {
        currentOpeningBag = nullptr;
        ChangeOpeningBag(bag, TimedBagState::collected);
    }
    EndWaitingForUnlock();
}

void TimedBagManager::ChangeOpeningBag(const Bag& bag, TimedBagState state) const {
    bag->setState(state);
    if (currentOpeningBagItem) currentOpeningBagItem->Setup(bag, false);
}

void TimedBagManager::EnsureOpeningTimerForBag(const Bag& bag) {
    if (!*AreTimedBagsEnabled || !bag || bag->state != TimedBagState::waiting) return;
    if (TimerStarted() && bag == currentOpeningBag) return;
    currentOpeningBag = bag;
    double seconds = bag->remainingTimeReceived > 0
                         ? bag->remainingTimeReceived
                         : bag->expirationTimeReceived - PlayerData::currentServerUnixTimestamp() / 1000;
    if (seconds >= 1) StartTimer(seconds);
}

void TimedBagManager::StartTimer(double seconds) {
    deadline_ = PluginsUtils::GetNativeRealtimeSinceStartup() + std::max(seconds, 0.0);
}

float TimedBagManager::CurrentBagTimer() const {
    if (!TimerStarted()) return -1;
    return static_cast<float>(std::max(deadline_ - PluginsUtils::GetNativeRealtimeSinceStartup(), 0.0));
}

double TimedBagManager::TimeToOpeningBags() const {
    return CurrentOpeningBagTimer() > 0 ? deadline_ : -1;
}

int TimedBagManager::CurrentOpeningPrice() const {
    Bag bag = FirstBag(TimedBagState::waiting);
    if (!bag || !TimerStarted() || bag->data->TimePerPrice == 0) return 0;
    return CeilToInt(CurrentBagTimer() * static_cast<float>(bag->data->OpenPricePerTime) /
                     static_cast<float>(bag->data->TimePerPrice));
}

void TimedBagManager::OnFrame() {
    if (TimerStarted() && CurrentBagTimer() <= 1) timerEnded();  // a timer never shows 0
}

void TimedBagManager::timerEnded() {
    deadline_ = -1;
    Bag bag = getCurrentOpeningBag();
    if (!bag) return;
    ChangeOpeningBag(bag, TimedBagState::ready);
    if (TutorialManager* tutorials = TutorialManager::Get()) tutorials->OnTimedBagBecameReady();
}

// ---- Opening

void TimedBagManager::openBag() {
    const UIRoot* root = UIRoot::Instance();
    const UIManager* screens = UIManager::Get();
    if (!root || !screens || !currentSelectedBag) return;

    std::string page = screens->ActivePageName();
    if (page == "RewardPage") {
        root->RewardPage->GoToOpenBagPage(currentSelectedBag);
    } else if (page == "MainPage") {
        *UIOpenBagPage::FromTimedBags = true;
        UIOpenBagPage::SetOpenSingleBagMode();
        root->MainPage->GoToOpenBagPage(currentSelectedBag->slotId);
    }
}

void TimedBagManager::OnVideoAdsReward() {
    if (UIInfoTimedBagsPanel* panel = OpenTimedBagPanel()) panel->TimedBagAdSuccess();
}

// ---- For developers

void TimedBagManager::AskForTimedBagCheat() {
    float left = CurrentBagTimer();
    Cheat(left > 600 ? 600 : left > 60 ? 60 : std::min(left, 10.0f));
}

void TimedBagManager::removeTenMinnutesCheat() {
    Cheat(std::max(CurrentBagTimer() - 600, 0.0f));
}

void TimedBagManager::Cheat(float secondsLeft) {
    if (!TimerStarted()) return;
    StartTimer(secondsLeft);
    if (ServerConnection* connection = ServerConnection::Instance())
        connection->PurchaseProductTest("timed_bag_cheat", ToInt(secondsLeft), false);
}

void TimedBagManager::getTimedBag() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->AskForTimedBag();
}
