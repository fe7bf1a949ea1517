#pragma once
// The panels that explain leaderboards and leagues.
#include "ui/UIWindow.h"

class ButtonStateSwapper;
class UIBoardEmblem;

namespace engine {
class ClipPlayer;
class Text;
}  // namespace engine

// Explains the leaderboard of the friends, the country or the world.
class UILeaderboardInfoPanel : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfDescr;

    void OnShow(int leaderboardCategory);
};

// One league in the list of all.
class UILeaderboardInfoLeagueBox : public engine::Component {
public:
    engine::Ref<UIBoardEmblem> emblem;
    engine::Ref<engine::Text> tfLeagueName, tfLvls, tfPrize;
    engine::Ref<engine::SceneObject> stroke;  // marks the player's league
    engine::Ref<engine::SceneObject> prize, iconSoftCurrency, iconHardCurrency;
    engine::Ref<engine::ClipPlayer> anim;  // optional

    void Setup(int idx, bool isPlayerLeague);  // hidden when there is no such league
};

// The leagues from the highest down, and their rules.
class UILeaderboardInfoLeaguePanel : public UIWindow {
public:
    enum class InfoState { LEAGUE, RULES };

    engine::Ref<ButtonStateSwapper> btLeagueTab, btRulesTab;
    engine::Ref<engine::SceneObject> leagueContentGo, rulesContentGo;

    void OnShow() override;
    void Signal_OnLeagueTabRelease();
    void Signal_OnRulesTabRelease();

private:
    void Fill(InfoState state);
};

// Congratulates on a new league.
class UILeaguePromoPanel : public UIWindow {
public:
    engine::Ref<UIBoardEmblem> emblem;
    engine::Ref<engine::Text> tfLeagueName, tfLeagueLevels;

    void OnShow(int leagueIdx);
    void Signal_OnContinueRelease() { Signal_OnCloseRelease(); }
};
