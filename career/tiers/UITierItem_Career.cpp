// The card of a stage of the career: its medals' goals, and its rules.
#include <utility>

#include "app/Translate.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "career/tiers/UITierItem.h"
#include "config/ConfigurationManager.h"
#include "core/math/VoskEasing.h"
#include "core/text/StringUtils.h"
#include "core/TimeSource.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/MiniGameData.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "ui/Press.h"
#include "ui/Show.h"
#include "ui/UIManager.h"

static const MiniGameData& RulesOf(const CareerStageData& stage) {
    static const MiniGameData none;
    return stage.minigameData ? *stage.minigameData : none;
}

void UITierItem::SetupForCareer(std::shared_ptr<CareerStageData> careerStageData) {
    careerStageData_ = std::move(careerStageData);
    const int tierId = careerStageData_->stageType == CareerStageTypes::multi ? careerStageData_->multiPlayerTierId : 1;
    Setup(ConfigurationManager::Instance()->tiersData.Get(tierId), nullptr, true);

    const auto chapter = CareerManager::Instance()->GetChapterUIData(careerStageData_->chapterID);
    if (!careerFlagImage) return;
    const auto look =
        chapter ? StadiumPersonalization::Get()->GetCareerStadiumConfiguration(chapter->configurationId) : nullptr;
    Show(careerFlagImage->Owner().Parent(), look != nullptr);  // with its frame
    if (look) careerFlagImage->SetTexture(look->smallFlagTexture);
}

std::string UITierItem::ReplaceCareerPlaceholders(std::string text, const std::vector<std::string>& values) {
    bool isNumbered = false;
    for (size_t i = 0; i < values.size(); ++i) {
        const std::string placeholder = engine::Str("$", i + 1);
        isNumbered |= text.find(placeholder) != std::string::npos;
        text = engine::Replace(text, placeholder, values[i]);
    }
    return isNumbered || values.empty() ? text : engine::Replace(text, "$", values[0]);
}

void UITierItem::ShowStage() {
    const CareerStageData& stage = *careerStageData_;
    const bool isMatch = stage.stageType == CareerStageTypes::multi;
    if (auto chapter = CareerManager::Instance()->GetChapterUIData(stage.chapterID))
        titleBg->SetColor(chapter->tierLogoColor);
    Show(prizeRoot, isMatch);
    Show(taxRootGO, isMatch);
    Show(careerChallengeFlag, !isMatch);
    Show(specialPrizeRootGO, false);
    Show(onlineRootGO, false);
    Show(starsRootGO, true);
    Show(starsContainerGO, true);
    Show(starsDescriptionGO, false);
    if (starsRootGO) starsRootGO->SetLocalScale(engine::Vector3::One());
    starsDescriptionAnimated_ = false;

    ShowText(tfStarsDescription, Translate("stars_intro_description"));
    ShowText(tfTaxValue, FeeText());
    ShowNumber(tfStageLabel, stage.ID);
    ShowText(tfPrizeValue, Translate("tier_prize", Vosk::Core::StringUtils::FormatGroupSeparator(stage.winPrize())));
    ShowText(tfTitle, Translate(stage.infoTitleId));
    ShowMedalGoals();
    if (!isMatch) ShowStageRules();
}

void UITierItem::ShowMedalGoals() {
    const CareerStageData& stage = *careerStageData_;
    const MiniGameData& rules = RulesOf(stage);
    const int bronze = stage.MedalGoal(0), silver = stage.MedalGoal(1), gold = stage.MedalGoal(2);
    const bool isMatch = stage.stageType == CareerStageTypes::multi;
    const bool countsConceded = isMatch && internalData_->gameplayType != GameplayTypes::TargetRace;
    const bool countsPoints =
        isMatch ? !countsConceded
                : rules.minigameType == MiniGameType::TargetShoting || rules.minigameType == MiniGameType::BoxTakedown;
    const char* key = countsConceded                                 ? "career_intro_medal_goals_conceded"
                      : !isMatch && MedalsCountLives(rules)          ? "career_intro_medal_lives"
                      : countsPoints                                 ? "career_intro_medal_points"
                      : rules.minigameType == MiniGameType::Crossbar ? "career_intro_medal_crossbar_challenge"
                                                                     : "career_intro_medal_saves";
    ShowText(tfStarBronzeDesc, bronze != 0 ? Translate(key, bronze) : Translate("win_label"));
    ShowText(tfStarSilverDesc, Translate(key, silver));
    ShowText(tfStarGoldDesc,
             countsConceded && gold == 0 ? Translate("career_intro_medal_goals_conceded_zero") : Translate(key, gold));

    std::vector<std::string> values{engine::ToText(bronze)};
    if (isMatch || countsPoints)
        values = {Vosk::Core::StringUtils::FormatGroupSeparator(bronze),
                  Vosk::Core::StringUtils::FormatGroupSeparator(engine::ToInt(rules.timeLimit)),
                  Vosk::Core::StringUtils::FormatGroupSeparator(rules.lifesLimit)};
    ShowText(tfMedalsLabel, ReplaceCareerPlaceholders(Translate(stage.infoDescrId), values));
}

// The limit, and one more rule at most.
void UITierItem::ShowStageRules() {
    const MiniGameData& rules = RulesOf(*careerStageData_);
    if (rules.minigameType == MiniGameType::Goalkeeper)
        return ShowText(tfRulesDescr, Translate("career_intro_rules_shots", rules.redBlueConfig.shotCount));
    std::string text = rules.useLifesLimit
                           ? Translate("career_intro_rules_challenge_lives",
                                       Vosk::Core::StringUtils::FormatGroupSeparator(rules.lifesLimit))
                           : Translate("career_intro_rules_challenge_time",
                                       Vosk::Core::StringUtils::FormatGroupSeparator(engine::ToInt(rules.timeLimit)));
    const char* extra = rules.useWall            ? "career_intro_rules_walls"
                        : rules.useMovingTargets ? "career_intro_rules_moving_targets"
                        : rules.useWind          ? "career_intro_rules_wind"
                                                 : nullptr;
    ShowText(tfRulesDescr, extra ? text + Vosk::Core::StringUtils::ListComma() + Translate(extra) : text);
}

void UITierItem::Signal_OnStarsInfoRelease() {
    if (!starsDescriptionAnimated_ && Press(Gate::None))
        StartRoutine(ShowingMedalDescription(starsDescriptionGO->IsActiveSelf()));
}

// Turns the medals' panel over: from the goals to what medals are for, or back.
engine::Routine UITierItem::ShowingMedalDescription(bool wasShowingText) {
    constexpr float kHalf = 0.2f;  // seconds
    using Vosk::Math::VoskEasing;
    starsDescriptionAnimated_ = true;
    co_await engine::NextFrame();
    for (float t = 0; t < kHalf; t += UIManager::Get()->UITimeSource()->DeltaTime()) {
        starsRootGO->SetLocalScale({VoskEasing::EaseInCubic(t, 1, -1, kHalf), 1, 1});
        co_await engine::NextFrame();
    }
    Show(starsContainerGO, wasShowingText);
    Show(starsDescriptionGO, !wasShowingText);
    for (float t = 0; t < kHalf; t += UIManager::Get()->UITimeSource()->DeltaTime()) {
        starsRootGO->SetLocalScale({VoskEasing::EaseOutCubic(t, 0, 1, kHalf), 1, 1});
        co_await engine::NextFrame();
    }
    starsRootGO->SetLocalScale(engine::Vector3::One());
    starsDescriptionAnimated_ = false;
}
