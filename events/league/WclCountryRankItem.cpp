#include "events/league/WclCountryRankItem.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/UIImage.h"
#include "events/league/LeagueWidgets.h"
#include "events/league/WclManager.h"
#include "protocol/leaderboard_country_entry.h"
#include "ui/Press.h"
#include "ui/Show.h"
#include "ui/text/AnimatedTextUpdater.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIManager.h"

DESCRIBE(WclCountryRankItem, UI::SmartScroller::SScrollItem) {
    FIELDS(title, rank, points, flag, bg, bg2, animation, moveAnims);
    METHODS(OnItemClick);
}

void WclCountryRankItem::OnItemIndexChanged(int index) {
    SScrollItem::OnItemIndexChanged(index);
    WclManager& manager = *WclManager::Get();
    manager.OnUserScoredPoints.Remove(this);
    countryData_ = manager.GetLeadearboardCountryAt(index);
    if (!countryData_) return Owner().SetActive(false);

    const bool isOwn = countryData_->country_code == manager.userCountry().country_code;
    if (isOwn) manager.OnUserScoredPoints.Add(this, &WclCountryRankItem::OnUserScoredPoints);
    Show(bg, !isOwn);
    Show(bg2, isOwn);
    const std::string code = countryData_->country_code.value_or("");
    league::ShowFlag(flag, code);
    rank->SetText(engine::Str("#", index + 1));
    title->SetText(league::CountryName(code));
    points->SetIntegerCounter(league::Counted(countryData_->winnings));
    points->TextBox->Owner().SetLocalScale(engine::Vector3::One());
    animation->Play(moveAnims[2]);
}

float WclCountryRankItem::OnItemMoving(bool moving) {
    const std::string& clip = moveAnims[moving ? 0 : 1];
    animation->Rewind(clip);
    animation->Play(clip);
    return animation->Find(clip)->Length();
}

void WclCountryRankItem::OnUserScoredPoints(int extraPoints) {
    if (Owner().IsActive()) league::CountUp(*points, countryData_->winnings, extraPoints);
}

void WclCountryRankItem::AnimateToValue(int value) {
    if (Owner().IsActive()) points->AnimateIntegerCounter(value);
}

void WclCountryRankItem::OnItemClick() {
    if (!Press(Gate::Inputs, "")) return;
    UIManager::Get()->PushPopup("WclTopContributorsPopup");
    DispatchClickEvent(id);
}
