#pragma once
// The templates of the views of a deal's products: "DailyItemBall", "DailyItemBag" …
#include "app/resources/Database.h"
#include "economy/deals/UIDailyDealsItem.h"

class DailyDealItemDatabase : public Database<engine::Ref<UIDailyDealsItem>> {};
