#include "localbackend/profile/OfflineProfileService.h"

#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "localbackend/OfflineWaits.h"
#include "localbackend/profile/OfflineAchievementRewardHelper.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"
#include "protocol/create_session.h"
#include "protocol/session_state.h"
#include "protocol/tutorial_shown.h"
#include "protocol/user_info_result.h"

using namespace vazizo;

void OfflineProfileService::HandleCreateSession(const create_session& data) {
    if (data.realm == create_session::realm_enum::facebook)
        OfflineLog::Info("Facebook login bypassed — using local guest session");
    if (state_.persistentAuthToken.empty()) state_.persistentAuthToken = data.authentication_token;
    state_.EnsureDefaults(false);
    OfflineFakeUserFactory::EnsureFakeUsers(state_);
    OfflineFakeUserFactory::RenameForeigners(state_);
    OfflineWaits::CutToFullLength(state_);
    state_.RenewSessionTokens();
    OfflineBackendPersistence::Save(state_, "create-session");
    OfflineProtobufBuilders::Reply(req::type_enum::session_state, &req::session_state_data,
                                   OfflineProtobufBuilders::BuildSessionState(state_));
    OfflineLog::Info("create_session -> session_state for ", state_.userId);
}

void OfflineProfileService::HandleChangeLocale() {
    OfflineFakeUserFactory::RenameForeigners(state_);
    OfflineBackendPersistence::Save(state_, "change-locale");
}

void OfflineProfileService::HandleUserInfoRequest(const std::string& userId) {
    OfflineProtobufBuilders::Reply(req::type_enum::user_info_response, &req::user_info_response_data,
                                   OfflineProtobufBuilders::BuildUserInfoResult(state_, userId));
}

void OfflineProfileService::HandleTutorialShown(const tutorial_shown* data) {
    if (data) {
        state_.tutorialIndex = data->index;
        state_.tutorialCompletedStatesList = data->completed_states;
    }
    state_.tutorialDone = true;
    OfflineBackendPersistence::Save(state_, "tutorial-shown");
}

// ---- Equipment

void OfflineProfileService::HandleEquipmentUpdate(const std::string& selectedSlots,
                                                  const std::vector<equipment_update>& updates) {
    if (!selectedSlots.empty()) state_.equipmentSelectedSlots = selectedSlots;
    for (const equipment_update& update : updates) {
        int slot = update.equipped_items_slot;
        if (slot < 1 || slot > OfflineBackendState::kEquipmentSlots) continue;
        SetEquippedItemsForSlot(slot, update.equipped_items_data);
        SetBackWritingForSlot(slot, update.equipped_backwriting_data);
    }
    OfflineBackendPersistence::Save(state_, "equipment-update");
}

void OfflineProfileService::SetEquippedItemsForSlot(int slot, const std::string& items) {
    if (!items.empty()) state_.equippedItemsSlot[slot - 1] = items;
}

void OfflineProfileService::SetBackWritingForSlot(int slot, const std::string& writing) {
    if (!writing.empty()) state_.backWritingSlot[slot - 1] = writing;
}

// ---- Achievements

void OfflineProfileService::HandleNewAchievement(int achievementId) {
    new_achievement_response response{.id = achievementId};
    if (OfflineAchievementRewardHelper::TryRegisterLevelUp(state_, achievementId, response.id, response.status))
        OfflineBackendPersistence::Save(state_, "achievement-levelup");
    OfflineProtobufBuilders::Reply(req::type_enum::new_achievement_response, &req::new_achievement_response_data,
                                   response);
}

void OfflineProfileService::HandleAchievementRewardRequest(int achievementId) {
    achievement_reward_response response{.id = achievementId};
    Achievement::AchiReward reward;
    if (OfflineAchievementRewardHelper::TryCollectReward(state_, achievementId, reward, response.status)) {
        OfflineBackendPersistence::Save(state_, "achievement-reward");
        user_info_update update = OfflineCurrencyHelper::DescribeChange(state_, reward.isHardCurrency, reward.amount);
        OfflineCurrencyHelper::DispatchUserInfoUpdate(update.type, update.delta_amount, update.final_amount);
        response.reward = update;
    }
    OfflineProtobufBuilders::Reply(req::type_enum::achievement_reward_response, &req::achievement_reward_response_data,
                                   std::move(response));
}
