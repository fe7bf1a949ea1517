#include "events/vip/VipTournamentHandler.h"

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Text.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"

void VipTournamentHandler::Initialize() {
    if (const auto* configuration = ConfigurationManager::Instance()) allVipPassData_ = configuration->GetVipPassData();
}

std::shared_ptr<VipPassData> VipTournamentHandler::GetVipPassData(const std::string& vipPassId) const {
    const auto* found = allVipPassData_.Find(vipPassId);
    return found ? *found : nullptr;
}

bool VipTournamentHandler::HasVipPass(const std::string& vipPassId) const {
    const auto pass = GetVipPassData(vipPassId);
    return pass && PlayerData::Instance()->OwnProduct(pass->vipProduct);
}

void VipTournamentHandler::VipPassBought() {
    ServerConnection::Instance()->RequestVipPassConsume(*dHandle);
}

static std::string VipAnimationKey() {
    return PlayerData::Instance()->userData.id + VipTournamentHandler::ppVipAnimation;
}

std::set<int>& VipTournamentHandler::EventsWithAnimationSeen() {
    if (eventWithAnimationSeen_) return *eventWithAnimationSeen_;
    std::set<int>& seen = eventWithAnimationSeen_.emplace();
    const std::string stored = engine::Settings::Shared().GetText(VipAnimationKey());
    for (const auto& part : engine::Split(stored, ';'))
        if (int id = 0; engine::Parse(part, id)) seen.insert(id);
    return seen;
}

void VipTournamentHandler::SetVipAnimationAsSeenForEvent(int eventId) {
    EventsWithAnimationSeen().insert(eventId);
    std::string text;
    for (int id : EventsWithAnimationSeen()) text += engine::Str(text.empty() ? "" : ";", id);
    engine::Settings::Shared().SetText(VipAnimationKey(), text);
    engine::Settings::Shared().Save();
}
