#pragma once
// Listeners for changes to the player's goods, called before the profile applies them.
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
