#include "app/UserInfoUpdateHelper.h"

#include <algorithm>
#include <vector>

#include "engine/scene/PerRun.h"

static engine::PerRun<std::vector<UserInfoUpdateListener*>> listeners;

static bool IsListening(const UserInfoUpdateListener* listener) {
    return std::find(listeners->begin(), listeners->end(), listener) != listeners->end();
}

UserInfoUpdateListener::~UserInfoUpdateListener() {
    UserInfoUpdateHelper::RemoveListener(this);
}

void UserInfoUpdateHelper::AddListener(UserInfoUpdateListener* listener) {
    if (!IsListening(listener)) listeners->push_back(listener);
}

void UserInfoUpdateHelper::RemoveListener(UserInfoUpdateListener* listener) {
    std::erase(*listeners, listener);
}

void UserInfoUpdateHelper::OnUserInfoUpdateReceived(const vazizo::user_info_update& update) {
    const std::vector<UserInfoUpdateListener*> told = *listeners;
    for (UserInfoUpdateListener* listener : told)
        if (IsListening(listener)) listener->OnUserInfoUpdateReceived(update);
}
