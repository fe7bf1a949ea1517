#include "social/leaderboards/UICompetitionPrizePanel.h"

#include "app/GameManager.h"
#include "app/HeldMoney.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "social/leaderboards/UIBoardEmblem.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICompetitionPrizePanel, UIWindow) {
    FIELDS(medalsSprites, avatarImage, continueBtn, worldGo, countryGo, leagueGo, friendsGo, collectFx);
    METHODS(OnShow, OnForcedRemove, OnPlayerAvatarReceived, Signal_OnContinueRelease, Signal_OnFacebookShareRelease,
            Signal_OnLastWeekResultsRelease);
}

static constexpr float kCollectSeconds = 0.75f;

static LeaderboardCategories BoardOf(vazizo::leaderboard_result::result_type type) {
    using Type = vazizo::leaderboard_result::result_type;
    switch (type) {
        case Type::league_t:
            return LeaderboardCategories::League;
        case Type::friends_t:
            return LeaderboardCategories::Friends;
        case Type::country_t:
            return LeaderboardCategories::Country;
        case Type::world_t:
            return LeaderboardCategories::World;
        default:
            return LeaderboardCategories::NONE;
    }
}

static bool IsCash(const vazizo::leaderboard_award& award) {
    return award.type == vazizo::leaderboard_award::result_type::cash;
}

void UICompetitionPrizePanel::OnShow(const std::vector<vazizo::leaderboard_result>& leaderboardResults) {
    prizes_ = std::exchange(*GameManager::CompetitionPrizes, {});
    OnPlayerAvatarReceived();
    for (engine::SceneObject* part : {worldGo, countryGo, leagueGo, friendsGo, collectFx}) Show(part, false);
    for (const vazizo::leaderboard_result& result : leaderboardResults) ShowResult(result);
    Show(continueBtn, true);
    UISound::Panel();
    UISound::Play("menu_congratulation_panel");
    Enter();
}

void UICompetitionPrizePanel::OnPlayerAvatarReceived() {
    if (const auto& avatar = PlayerData::Instance()->userData.avatar) avatarImage->SetSprite(avatar);
}

void UICompetitionPrizePanel::ShowResult(const vazizo::leaderboard_result& result) {
    const LeaderboardCategories board = BoardOf(result.type);
    const auto award = GameManager::Instance()->GetLeaderboardAward(&result);
    if (board == LeaderboardCategories::NONE || !award) return;
    engine::SceneObject& block = *std::array{leagueGo, friendsGo, countryGo, worldGo}[static_cast<int>(board)];
    auto text = [&](std::string_view path) { return block.FindChild(path)->Get<engine::Text>(); };
    block.SetActive(true);
    block.GetBelow<UIBoardEmblem>(true)->Setup(board, static_cast<int>(result.league), result.country);
    text("tfCompetition")->SetText(Translate(leaderboards::BoardKey(board) + "_tab"));

    const bool hasMedal = result.rank >= 1 && result.rank <= medalsSprites.size();
    Show(block.FindChild("important"), hasMedal);
    Show(block.FindChild("normal"), !hasMedal);
    if (hasMedal)
        block.FindChild("important/rosette")->Get<engine::UIImage>()->SetSprite(medalsSprites[result.rank - 1]);
    text("normal/tfValue")->SetText(engine::Str("#", result.rank));
    Show(block.FindChild("icon_cash"), IsCash(*award));
    Show(block.FindChild("icon_coin"), !IsCash(*award));
    text("tfPrizeAmount")->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(award->amount));
}

bool UICompetitionPrizePanel::CollectPrizes() {
    if (prizes_.empty()) return false;
    const UIManager* screens = UIManager::Get();
    const CurrencyBarManager* bars =
        screens && screens->ActivePageName() == "MainPage" ? CurrencyBarManager::Get() : nullptr;
    UICurrencyBar* bar = bars ? bars->CurrencyBar() : nullptr;
    for (const auto& prize : prizes_)
        if (bar) prize->IsCash() ? bar->SetLerpingHardCurrencyEnabled(true) : bar->SetLerpingSoftCurrencyEnabled(true);
    prizes_.clear();
    return true;
}

void UICompetitionPrizePanel::OnForcedRemove() {
    if (CollectPrizes()) GameManager::CheckUserInfoUpdateDataDelayed();
}

void UICompetitionPrizePanel::Signal_OnContinueRelease() {
    if (!Press(Gate::Valid, "menu_button_collect")) return;
    OnForcedRemove();
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    ShowAnew(collectFx);
    Show(continueBtn, false);
    CloseAfter(kCollectSeconds);
}

void UICompetitionPrizePanel::Signal_OnFacebookShareRelease() {
    if (Press()) StartRoutine(CollectAndShare());
}

engine::Routine UICompetitionPrizePanel::CollectAndShare() {
    if (CollectPrizes()) UIManager::Get()->Owner().Broadcast("UpdateInterface");
    UISound::Play("menu_button_collect");
    Show(continueBtn, false);
    co_await engine::Seconds(kCollectSeconds);
    Close();
}

void UICompetitionPrizePanel::Signal_OnLastWeekResultsRelease(int type) {
    const LeaderboardCategories board = BoardOf(static_cast<vazizo::leaderboard_result::result_type>(type));
    if (Press()) UIRoot::Instance()->ShowLeaderboardLastResultsPanel(static_cast<int>(board));
}

void UICompetitionPrizePanel::OnLeft() {
    UIRoot::Instance()->RemoveCompetitionPrizePanel();
    GameManager::Instance()->CheckCompetitionPrize();
    GameManager::Instance()->CheckLeaguePromo();
}
