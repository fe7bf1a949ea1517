// Login, pages, the tutorial and the player's progress.
#include "analytics/VazizoAnalyticsEvents.h"

#include "analytics/AnalyticsRecords.h"
#include "analytics/GameAnalyticsTracker.h"
#include "analytics/ParametersBuilder.h"
#include "analytics/VazizoPandrel.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using namespace engine;

DESCRIBE(VazizoAnalyticsEvents) {}

VazizoAnalyticsEvents* VazizoAnalyticsEvents::Instance() {
    return *instanceOf<VazizoAnalyticsEvents>;
}

void VazizoAnalyticsEvents::OnCreate() {
    records_ = std::make_shared<AnalyticsRecords>();
    *instanceOf<VazizoAnalyticsEvents> = this;
    World::Keep(Owner());
}

// ---- Login

void VazizoAnalyticsEvents::OnSessionStateReceived() {
    if (VazizoPandrel* client = VazizoPandrel::Instance()) client->PandrelStart();
    ParametersBuilder().Post("session");
}

void VazizoAnalyticsEvents::OnPayingCustomerInfo(bool isPaying) {
    records_->isPaying = isPaying;
}

void VazizoAnalyticsEvents::OnConnectionError(Text reason) {
    ParametersBuilder({{"reason", reason}, {"last_page", lastPage_}}).Post("connection_error");
}

void VazizoAnalyticsEvents::OnUILoginEnter() {
    UpdateLastPage("LoginPage");
    records_->friends.loginPlacement = "LoginPage";
}

// ---- Pages

void VazizoAnalyticsEvents::UpdateLastPage(Text page) {
    if (!std::exchange(ignoresNextPage_, false)) lastPage_ = page;
}

void VazizoAnalyticsEvents::OnUICustomizationEnter(Text category) {
    OnUICustomizationExit();
    records_->customization = {std::string(category), lastPage_, Time::SinceStartup()};
    UpdateLastPage(category);
}

void VazizoAnalyticsEvents::OnUICustomizationExit() {
    auto visit = std::exchange(records_->customization, std::nullopt);
    if (!visit) return;
    ParametersBuilder({{"category", visit->category}, {"last_page", visit->cameFrom}})
        .AddDuration(visit->startTime)
        .Post("customization");
}

// ---- The tutorial

void VazizoAnalyticsEvents::OnTutorialShootingRaceWrongShot() {
    ++records_->tutorial.wrongShots;
}

void VazizoAnalyticsEvents::OnTutorialTimedBagPayToOpen() {
    records_->tutorial.paidToOpen = true;
}

void VazizoAnalyticsEvents::OnTutorialMatchWin() {
    records_->tutorial.matchResult = "won";
}

void VazizoAnalyticsEvents::OnTutorialMatchLost() {
    records_->tutorial.matchResult = "lost";
}

void VazizoAnalyticsEvents::OnTutorialMatchQuit() {
    records_->tutorial.matchResult = "quit";
    OnTutorialStateDone();
}

void VazizoAnalyticsEvents::OnTutorialMatchDisconnected() {
    records_->tutorial.matchResult = "disconnected";
    OnTutorialStateDone();
}

void VazizoAnalyticsEvents::OnTutorialStateDone() {
    ParametersBuilder().AddTutorialParams(std::exchange(records_->tutorial, {})).Post("tutorial");
}

// ---- Progress

static void PostUpgrade(const char* kind, int id, bool isCash, int cost) {
    ParametersBuilder({{"kind", kind}, {"id", id}, {"currency", isCash ? "cash" : "coins"}, {"cost", cost}})
        .Post("upgrade");
}

void VazizoAnalyticsEvents::OnUpgradeStat(int skillId, bool isCash, int cost) {
    PostUpgrade("skill", skillId, isCash, cost);
}

void VazizoAnalyticsEvents::OnUpgradeBall(int ballId, bool isCash, int cost) {
    PostUpgrade("ball", ballId, isCash, cost);
}

void VazizoAnalyticsEvents::OnCareerLevelUp(int level) {
    ParametersBuilder({{"stage", level}}).Post("career_level_up");
}

void VazizoAnalyticsEvents::OnLuckyShotStarted() {
    GameAnalyticsTracker::Track("lucky_shot:start");
}

void VazizoAnalyticsEvents::OnLuckyShotFinished(bool won, Text prizeType, int prizeAmount) {
    GameAnalyticsTracker::Track(won ? "lucky_shot:complete" : "lucky_shot:fail",
                                {{"prize_type", prizeType}, {"prize_amount", prizeAmount}});
}
