#include "social/profile/UIUserDataContent.h"

#include <algorithm>
#include <cmath>

#include "app/settings/GameFeatureFlags.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "core/text/StringUtils.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "engine/scene/Type.h"
#include "engine/text/TextTags.h"
#include "engine/ui/UIImage.h"
#include "progression/achievements/AchievementsManager.h"
#include "protocol/user_data.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"

using engine::Str;

DESCRIBE(UIUserDataContent) {
    FIELDS(tfTotalWinningsLabel, tfTotalWinningsValue, tfCareerProgress, tfCareerStars, tfWinRate, tfWinStreak,
           tfWorldRank, tfCountryRank, tfShootingRaceRecord, tfAchievements, tfBallLabel, tfBallDescription, StarsIcon,
           BallRoot, loadingInfo, loadingBall, ballIcon, colorLabel, colorInfo, sizeInfo, BallId);
}

void UIUserDataContent::ResetData() {
    ApplyFeatureFlags();
    StopWaitingForIcon();
    BallId = -1;
    for (engine::Text* label : {tfTotalWinningsLabel, tfTotalWinningsValue, tfCareerProgress, tfCareerStars, tfWinRate,
                                tfWinStreak, tfWorldRank, tfCountryRank, tfShootingRaceRecord, tfAchievements})
        ShowText(label, "");
    Show(BallRoot, false);
    Show(StarsIcon, false);
    Show(loadingInfo, true);
    Show(loadingBall, true);
}

void UIUserDataContent::ApplyFeatureFlags() {
    Show(tfWorldRank->Owner().Parent(), !GameFeatureFlags::ProfileWorldRankRecordDisabled());
    Show(tfCountryRank->Owner().Parent(), !GameFeatureFlags::ProfileCountryRankRecordDisabled());
}

std::string UIUserDataContent::Styled(const std::string& color, const std::string& text) const {
    return Str("<size=", sizeInfo, "><color=", color, ">", text, "</color></size>");
}

std::string UIUserDataContent::Row(std::string_view key, const std::string& value, std::string_view gap) const {
    return Styled(colorLabel, Str(Translate(key), ":", gap)) + Styled(colorInfo, value);
}

int UIUserDataContent::WinPercentage(int won, int played) {
    return played < 1 ? 0 : static_cast<int>(std::nearbyint(engine::Clamp01(static_cast<float>(won) / played) * 100));
}

static std::string WithTwoNumbers(std::string_view key, const char* firstMark, int first, const char* secondMark,
                                  int second) {
    return engine::Replace(engine::Replace(Translate(key), firstMark, Str(first)), secondMark, Str(second));
}

static std::string RankRecord(int rank) {
    return rank < 1 ? "-" : Str("#", rank);
}

void UIUserDataContent::FillData(const vazizo::user_data& user) {
    ResetData();
    tfTotalWinningsLabel->SetText(Styled(colorLabel, Translate("profile_total_winnings") + ":"));
    tfTotalWinningsValue->SetText(
        Styled(colorInfo, Vosk::Core::StringUtils::FormatGroupSeparator(user.total_winnings)));
    const int stage = std::clamp(user.career_stage, 0, std::max(CareerManager::Instance()->GetCareerMaxStageID(), 0));
    tfCareerProgress->SetText(Row("profile_career", stage > 0 ? Translate("profile_career_stage_number", stage) : "-"));
    if (user.career_stars >= 0) tfCareerStars->SetText(Styled(colorInfo, Str(user.career_stars)));
    Show(StarsIcon, user.career_stars >= 0);
    tfWinRate->SetText(Row("profile_win_percentage", Str(WinPercentage(user.games_won, user.games_played), "% - ",
                                                         WithTwoNumbers("profile_games_won_value", "$W", user.games_won,
                                                                        "$P", user.games_played))));
    tfWinStreak->SetText(Row("profile_win_streak", WithTwoNumbers("profile_win_streak_value", "$V", user.win_streak,
                                                                  "$R", user.best_win_streak)));
    tfWorldRank->SetText(Row("profile_world_rank_record", RankRecord(user.best_rank_global)));
    tfCountryRank->SetText(Row("profile_country_rank_record", RankRecord(user.best_rank_country)));
    const std::string record = user.best_shots.value_or("");
    tfShootingRaceRecord->SetText(
        Row("profile_shooting_race_record", record.empty() ? "0" : engine::NeutraliseTags(record), "  "));

    const AchievementsManager* achievements = AchievementsManager::Instance();
    const int total = achievements ? achievements->GetTotalAchievementsCount(false) : 0;
    const size_t reached = user.achievements_data.size();
    ShowText(tfAchievements, Row("achievements", RtlTextEx::IsCurrentLanguageRtl() ? Str(total, " / ", reached)
                                                                                   : Str(reached, " / ", total)));
    ShowBall(user);
    Show(loadingInfo, false);
    Show(loadingBall, false);
    for (RtlTextEx* label : Owner().GetAllBelow<RtlTextEx>()) label->SyncLanguageLayout();
}

void UIUserDataContent::ShowBall(const vazizo::user_data& user) {
    BallId = 0;
    const auto ball =
        engine::Parse(user.equipped_ball.value_or(""), BallId) ? BallsManager::Get()->GetBall(BallId) : nullptr;
    if (!ball) return;
    Show(BallRoot, true);
    ballIcon->SetSprite(ball->GetBallIconForUi());
    tfBallLabel->SetText(Styled(colorLabel, Translate("opponent_equipped_ball") + ":"));
    tfBallDescription->SetText(Str("<color=", colorInfo, ">", Translate(ball->BallData->Tag),
                                   "</color><color=", colorLabel, "> ", Translate("level_label"), " ",
                                   user.equipped_ball_level, "</color>"));
    if (ball->IsBallIconAvailable()) return;
    ballWithoutIcon_ = ball;
    CustomizationDownloadsManager::Get()->Subscribe(this);
}

void UIUserDataContent::OnPackageLoadInRAMEnded(const std::string&) {
    if (ballWithoutIcon_ && ballWithoutIcon_->IsBallIconAvailable())
        ballIcon->SetSprite(std::exchange(ballWithoutIcon_, nullptr)->GetBallIconForUi());
}

void UIUserDataContent::StopWaitingForIcon() {
    ballWithoutIcon_ = nullptr;
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Unsubscribe(this);
}
