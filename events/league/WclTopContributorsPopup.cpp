#include "events/league/WclTopContributorsPopup.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/league/WclManager.h"
#include "events/league/WclTopContributorItem.h"
#include "protocol/leaderboard_country_entry.h"
#include "protocol/seasonal_leaderboard_country_result.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(WclTopContributorsPopup, UIWindow) {
    FIELDS(title, controller, footer, scrollerMask, scrollerContainer, prefab, loading, headerFlag);
    METHODS(ClosePopupInternal);
}

void WclTopContributorsPopup::OnShow() {
    WclManager& manager = *WclManager::Get();
    manager.OnTopContributorsUpdate.Remove(this);
    manager.OnTopContributorsUpdate.Add(this, &WclTopContributorsPopup::OnDataArrived);
    manager.OnCountryLeaderboardRequest();
    Show(loading, true);
    const std::string country = manager.userCountry().country_code.value_or("");
    league::ShowFlag(headerFlag, country);
    title->SetText(Translate("world_top_contributors", league::CountryName(country)));
    controller->Clear();
    Show(footer, false);
    Enter();
    UISound::Panel();
}

void WclTopContributorsPopup::OnDataArrived() {
    const vazizo::seasonal_leaderboard_country_result& best = *WclManager::Get()->topContributorsData;
    Show(loading, false);
    title->SetText(Translate("world_top_contributors", league::CountryName(best.country_code.value_or(""))));
    controller->Setup(prefab, static_cast<int>(best.top_contributors.size()), 0, 0);

    footer->OnStateChanged.Remove(this);
    footer->OnStateChanged.Add(this, &WclTopContributorsPopup::OnFooterStateChanged);
    const int own = GetPlayerIndex();
    Show(footer, own >= 0);
    footer->FocusOn(std::max(own, 0), 1, 0.5f);
    OnFooterStateChanged(footer->CurrentState(), league::PinState::Disabled);
}

int WclTopContributorsPopup::GetPlayerIndex() const {
    for (int index = 0; const auto* entry = WclManager::Get()->GetTopContributorAt(index); ++index)
        if (entry->user_id == PlayerData::Instance()->userData.id) return index;
    return -1;
}

void WclTopContributorsPopup::OnFooterStateChanged(league::PinState state, league::PinState) {
    league::MakeRoomForPinned(*scrollerMask, *scrollerContainer, state, footer->ParentSize().y + 2);
}

void WclTopContributorsPopup::ClosePopupInternal() {
    UISound::Click();
    if (Close()) OnHide();
}

void WclTopContributorsPopup::OnHide() {
    if (WclManager* manager = WclManager::Get()) manager->OnTopContributorsUpdate.Remove(this);
}
