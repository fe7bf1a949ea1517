#pragma once
// The board of news over the menus.
#include "engine/scene/Component.h"

class VazizoNewsfeed : public engine::Component {
public:
    static VazizoNewsfeed* Instance();  // none where there is no news

    bool isWaitingForUrgentToAppear = false;

    bool IsRunning() const;
    bool isShowingNewsfeed() const;
    int GetMessagesCount() const;
    int GetUnreadMessagesCount() const;
    int TotalNews() const { return GetMessagesCount(); }
    int UnreadNews() const { return GetUnreadMessagesCount(); }
    void SetPayingUser(bool isPaying);

    void ShowBoard();
    void DismissBoard();
    bool ParametersCheckIsAllowed();  // at most once in 30 seconds
    bool AreThereShowableUrgents() const;
    bool ShowUrgentBoard();
};
