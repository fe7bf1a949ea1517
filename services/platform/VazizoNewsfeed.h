#pragma once
// The board of news shows over the main page only, and nothing below it can be touched.
#include <limits>

#include "services/platform/NewsfeedManager.h"

class VazizoNewsfeed : public NewsfeedManager {
public:
    static VazizoNewsfeed* Instance();  // or nullptr

    bool isWaitingForUrgentToAppear = false;

    void OnCreate() override;

    bool IsWaitingForUrgentToAppear() const { return isWaitingForUrgentToAppear; }
    int TotalNews() const { return GetMessagesCount(); }
    int UnreadNews() const { return GetUnreadMessagesCount(); }
    bool ParametersCheckIsAllowed();  // true at most once in 30 seconds
    bool AreThereShowableUrgents() const { return GetUnreadUrgentMessagesCount() > 0 && CanShowUrgentBoard(); }
    bool ShowUrgentBoard();
    static std::string GetUserId();
    void Debug() const;  // writes the service's state to the log

private:
    NewsfeedSettings Game_GetSettings() const override;
    void Game_OnBoardDidAppear() override;
    void Game_OnBoardDidDisappear() override;

    double lastCheckTimestamp_ = std::numeric_limits<double>::lowest();
};
