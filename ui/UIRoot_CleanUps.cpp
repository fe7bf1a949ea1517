// Closes many panels at once.
#include "ui/UIManager.h"
#include "ui/UIPanel.h"
#include "ui/UIRoot.h"

using engine::SceneObject;

void UIRoot::RemoveAllPanels() {
    const UIScreen* const panels[] = {&mainMoreGo,
                                      &AchievementsPanel,
                                      &waitConnectionPanelGo,
                                      &continuePlayPanel,
                                      &infoSingleStatPanel,
                                      &WaitingPanel,
                                      &waitingMiniPanelGo,
                                      &acquisitionFeedbackGo,
                                      &acquisitionPackFeedbackGo,
                                      &feedbackNegativeMessageGo,
                                      &feedbackMessageGo,
                                      &networkErrorGo,
                                      &freeCashGo,
                                      &dailyBonusPanel,
                                      &promoBagProposePanel,
                                      &infoBallsPanel,
                                      &ballsBonusPanel,
                                      &upgradeGamePanel,
                                      &creditsPanel,
                                      &languagePanel,
                                      &leaderboardInfoLeaguePanel,
                                      &leaderboardInfoPanel,
                                      &leaderboardLastResultsPanel,
                                      &competitionPrizePanel,
                                      &wheelPanel,
                                      &infoWheelPanel,
                                      &playWithFriendsPanel,
                                      &friendsInvitePanel,
                                      &facebookInviteLoginPanel,
                                      &fbInviteRewardPanel,
                                      &sendGiftsPanel,
                                      &skillsPanel,
                                      &infoSkillsPanel,
                                      &careerTierPanel,
                                      &careerRefillPanel,
                                      &ballsPanel,
                                      &infoTimedBagPanel,
                                      &shopBagsDescriptionPanel,
                                      &shopBallsDescriptionPanel,
                                      &prizeAcquiredPanel,
                                      &UserProfilePanel};
    for (const UIScreen* panel : panels) SwitchOff(*panel);
}
