#pragma once
// A friend on the send panel, with a checkbox; and the row that holds two of them.
#include <string>

#include "engine/base/Math.h"
#include "social/friends/UIFriendData.h"
#include "social/gifts/UIGiftFriendItem.h"

class UIToggleGameObjectSwapper;

class UISendGiftItem : public UIGiftFriendItem {
public:
    // Set by the template
    engine::Ref<UIToggleGameObjectSwapper> check;
    engine::Ref<engine::SceneObject> friendUnavailableBtn;  // replaces it for a friend without an id on our server
    engine::Color defaultLabelColor = engine::Color::White(), friendUnavailableLabelColor{0.75f, 0.75f, 0.75f, 1};

    void Setup(const UIFriendData& friendData, bool checkOn);
    const UIFriendData& Friend() const { return friendData_; }
    void SetCheckActive(bool value);

    void Signal_OnSwitch(bool isOn);
    void Signal_OnFriendUnavailableRelease();

private:
    void ShowFriend(const vazizo::friend_info& info);

    UIFriendData friendData_;
    std::string userId_;  // the player whose avatar it shows
};

class UISendGiftCouple : public engine::Component {
public:
    engine::Ref<UISendGiftItem> SendGiftItem1, SendGiftItem2;
};
