#include "social/leaderboards/UILeaderboardInfo.h"

#include "app/GameUtils.h"
#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "social/leaderboards/UIBoardEmblem.h"
#include "social/leaderboards/UILeaderboardPopup.h"
#include "ui/Show.h"
#include "ui/UISound.h"
#include "ui/widgets/ButtonStateSwapper.h"

// --- A leaderboard

DESCRIBE(UILeaderboardInfoPanel, UIWindow) {
    FIELDS(tfTitle, tfDescr);
    METHODS(OnShow);
}

void UILeaderboardInfoPanel::OnShow(int leaderboardCategory) {
    const auto board = static_cast<LeaderboardCategories>(leaderboardCategory);
    if (board != LeaderboardCategories::League) {
        tfTitle->SetText(Translate(leaderboards::BoardKey(board) + "_info_title"));
        tfDescr->SetText(
            Translate(board == LeaderboardCategories::Friends ? "ranking_friends_info_descr" : "ranking_info_descr"));
    }
    UISound::Panel();
    Enter();
}

// --- The leagues

DESCRIBE(UILeaderboardInfoLeagueBox) {
    FIELDS(emblem, tfLeagueName, tfLvls, tfPrize, stroke, prize, iconSoftCurrency, iconHardCurrency, anim);
}

void UILeaderboardInfoLeagueBox::Setup(int idx, bool isPlayerLeague) {
    Owner().SetActive(leaderboards::LeagueExists(idx));
    if (!Owner().IsActiveSelf()) return;
    emblem->Setup(LeaderboardCategories::League, idx);
    tfLeagueName->SetText(leaderboards::LeagueName(idx));
    tfLvls->SetText(leaderboards::LeagueLevels(idx));
    Show(stroke, isPlayerLeague);

    const leaderboards::Prize first = leaderboards::PrizeOf(LeaderboardCategories::League, idx, 1);
    Show(prize, leaderboards::WeeksAreSettled());
    tfPrize->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(first.amount));
    Show(iconHardCurrency, first.isCash);
    Show(iconSoftCurrency, !first.isCash);
    if (!anim) return;
    anim->Stop();
    GameUtils::Reset(*anim);
    if (isPlayerLeague) anim->Play();
}

DESCRIBE(UILeaderboardInfoLeaguePanel, UIWindow) {
    FIELDS(btLeagueTab, btRulesTab, leagueContentGo, rulesContentGo);
    METHODS(Signal_OnLeagueTabRelease, Signal_OnRulesTabRelease);
}

void UILeaderboardInfoLeaguePanel::OnShow() {
    UISound::Panel();
    Fill(InfoState::LEAGUE);
    Enter();
}

void UILeaderboardInfoLeaguePanel::Signal_OnLeagueTabRelease() {
    if (Press(Gate::None)) Fill(InfoState::LEAGUE);
}

void UILeaderboardInfoLeaguePanel::Signal_OnRulesTabRelease() {
    if (Press(Gate::None)) Fill(InfoState::RULES);
}

void UILeaderboardInfoLeaguePanel::Fill(InfoState state) {
    const bool listsLeagues = state == InfoState::LEAGUE;
    Show(leagueContentGo, listsLeagues);
    Show(rulesContentGo, !listsLeagues);
    btLeagueTab->SetSelected(listsLeagues);
    btRulesTab->SetSelected(!listsLeagues);
    if (!listsLeagues) return;
    const auto boxes = leagueContentGo->GetAllBelow<UILeaderboardInfoLeagueBox>(true);
    int league = static_cast<int>(boxes.size());
    for (UILeaderboardInfoLeagueBox* box : boxes) {
        --league;
        box->Setup(league, league == static_cast<int>(*UILeaderboardPopup::UserLeagueIdx));
    }
}

// --- A new league

DESCRIBE(UILeaguePromoPanel, UIWindow) {
    FIELDS(emblem, tfLeagueName, tfLeagueLevels);
    METHODS(OnShow, Signal_OnContinueRelease);
}

void UILeaguePromoPanel::OnShow(int leagueIdx) {
    if (!leaderboards::LeagueExists(leagueIdx)) return Remove();
    Owner().SetActive(true);
    emblem->Setup(LeaderboardCategories::League, leagueIdx);
    tfLeagueName->SetText(leaderboards::LeagueName(leagueIdx));
    tfLeagueLevels->SetText(leaderboards::LeagueLevels(leagueIdx));
    UISound::Panel();
    UISound::Play("menu_congratulation_panel");
    Enter();
}
