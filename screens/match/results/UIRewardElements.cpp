#include "screens/match/results/UIRewardElements.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

DESCRIBE(UIRewardElements) {
    FIELDS(tfSinglePlayerPoints, tfPointsMulti, tfTitle, tfTitleMultiplayer, tfPlayerPointsLabel);
    FIELDS(matchPointsMultiGo, matchPointsSingleGo, multiplayerGo, singleplayerGo);
}

void UIRewardElements::SetTitleTexts(bool won) {
    constexpr engine::Color gold = {250 / 255.0f, 200 / 255.0f, 22 / 255.0f, 1}, red = {1, 0, 0, 1};
    tfTitle->SetKey(won ? "career_challenge_completed" : "challenge_failed");
    tfTitle->SetColor(won ? gold : red);
}
