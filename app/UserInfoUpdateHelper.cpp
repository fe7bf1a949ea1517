#include "app/UserInfoUpdateHelper.h"

#include "core/events/ListenerList.h"
#include "engine/scene/PerRun.h"

static engine::PerRun<ListenerList<UserInfoUpdateListener>> listeners;

UserInfoUpdateListener::~UserInfoUpdateListener() {
    UserInfoUpdateHelper::RemoveListener(this);
}

void UserInfoUpdateHelper::AddListener(UserInfoUpdateListener* listener) {
    listeners->Add(listener);
}

void UserInfoUpdateHelper::RemoveListener(UserInfoUpdateListener* listener) {
    listeners->Remove(listener);
}

void UserInfoUpdateHelper::OnUserInfoUpdateReceived(const vazizo::user_info_update& update) {
    listeners->Tell(&UserInfoUpdateListener::OnUserInfoUpdateReceived, update);
}
