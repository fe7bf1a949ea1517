#include "localbackend/profile/OfflineParityService.h"

#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "localbackend/profile/OfflineLuckyShotHelper.h"
#include "protocol/client_trigger_response.h"
#include "protocol/lucky_shot.h"
#include "protocol/lucky_shot_consolation.h"
#include "protocol/minigame_response.h"
#include "protocol/upgrade_guest_result.h"

using namespace vazizo;

void OfflineParityService::HandleClientTrigger(int uid) {
    OfflineProtobufBuilders::Reply(req::type_enum::client_trigger_response, &req::client_trigger_response_data,
                                   client_trigger_response{.uid = uid});
}

void OfflineParityService::HandleUpgradeGuest() {
    OfflineProtobufBuilders::Reply(req::type_enum::upgrade_guest_response, &req::upgrade_guest_response_data,
                                   upgrade_guest_result{.result = upgrade_guest_result::result_enum::success});
}

// ---- The lucky shot

void OfflineParityService::HandleLuckyShotUpdate() {
    OfflineProtobufBuilders::Reply(req::type_enum::lucky_shot_update_response, &req::lucky_shot_update_response_data,
                                   OfflineLuckyShotHelper::BuildStatus(state_));
}

void OfflineParityService::HandleMinigameRequest() {
    if (luckyShotPending_) return;
    lucky_shot status = OfflineLuckyShotHelper::BuildStatus(state_);
    pendingPrizeSetId_ = status.prizeId;
    pendingShotWasFree_ = status.secs_until_next_free_lucky_shot < 1;
    luckyShotPending_ = true;
}

void OfflineParityService::HandleMinigameResult(const minigame_result* shot) {
    bool wasAnnounced = std::exchange(luckyShotPending_, false);
    minigame_response response = OfflineLuckyShotHelper::ResolveShot(state_, wasAnnounced ? shot : nullptr,
                                                                     pendingShotWasFree_, pendingPrizeSetId_);
    OfflineBackendPersistence::Save(state_, "minigame-result");
    OfflineCurrencyHelper::SynchronizeBalances(state_);
    OfflineProtobufBuilders::Reply(req::type_enum::minigame_response, &req::minigame_response_data,
                                   std::move(response));
}

void OfflineParityService::HandleLuckyShotConsolation() {
    OfflineProtobufBuilders::Reply(req::type_enum::lucky_shot_consolation_response, &req::lucky_shot_consolation_data,
                                   lucky_shot_consolation{.result = lucky_shot_consolation::result_enum::success});
}
