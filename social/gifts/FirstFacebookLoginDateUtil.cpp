#include "social/gifts/FirstFacebookLoginDateUtil.h"

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "social/gifts/types.h"

bool FirstFacebookLoginDateUtil::HasRecord() const {
    return firstLoginRecord_.HasRecordForKey(PlayerData::Instance()->userData.id);
}

void FirstFacebookLoginDateUtil::SetRecordForUser() {
    firstLoginRecord_.UpdateRecord(PlayerData::Instance()->userData.id, gifts::Now());
    firstLoginRecord_.PersistRecords();
}

int64_t FirstFacebookLoginDateUtil::GetElapsedMinutesFromLoginDateUntilNow() const {
    return (gifts::Now() - firstLoginRecord_.GetRecordForKey(PlayerData::Instance()->userData.id)) / 60;
}

bool FirstFacebookLoginDateUtil::WaitTimeHasElapsed() const {
    return HasRecord() &&
           GetElapsedMinutesFromLoginDateUntilNow() >
               ConfigurationManager::Instance()->GetSocialParameter("gs_time_after_first_fb_login", 1440);
}
