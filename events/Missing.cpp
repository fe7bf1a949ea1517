// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "economy/bags/BagsProduct.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsManager.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "events/entry/SpecialEventTicketItem.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/league/CustomViewManager.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/league/WclManager.h"
#include "events/entry/SpecialEventExtraLifePopup.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/vip/UISpecialEventProgressPanelVip.h"
#include "protocol/user_info_update.h"

