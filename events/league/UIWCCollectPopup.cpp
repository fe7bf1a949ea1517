#include "events/league/UIWCCollectPopup.h"

#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/league/LeagueWidgets.h"
#include "events/league/WclManager.h"
#include "events/SpecialEventReward.h"
#include "protocol/leaderboard_country_entry.h"
#include "ui/Show.h"

DESCRIBE(UIWCCollectPopup, UISpecialEventCupCollectPopup) {
    FIELDS(pointsCount, pointsCountNoCup, flagImage, flagImageNoCup);
}

void UIWCCollectPopup::OnShow() {
    ShowPoints(1);
    UISpecialEventCupCollectPopup::OnShow();
    for (const SpecialEventReward& reward : rewards.value_or(SpecialEventRewards()))
        if (reward.type == SpecialEventReward::Type::ExtraItem) ShowPoints(reward.quantity);
    const std::string country = WclManager::Get()->userCountry().country_code.value_or("");
    league::ShowFlag(flagImage, country);
    league::ShowFlag(flagImageNoCup, country);
}

void UIWCCollectPopup::ShowPoints(int points) const {
    ShowNumber(pointsCount, points);
    ShowNumber(pointsCountNoCup, points);
}
