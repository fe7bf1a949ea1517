#pragma once
// Who wants to hear of changes to the player's goods before the profile takes them.
namespace vazizo {
struct user_info_update;
}

class UserInfoUpdateListener {
public:
    virtual ~UserInfoUpdateListener();  // leaves the list
    virtual void OnUserInfoUpdateReceived(const vazizo::user_info_update& update) = 0;
};

class UserInfoUpdateHelper {
public:
    static void AddListener(UserInfoUpdateListener* listener);  // once, however often it is added
    static void RemoveListener(UserInfoUpdateListener* listener);
    static void OnUserInfoUpdateReceived(const vazizo::user_info_update& update);
};
