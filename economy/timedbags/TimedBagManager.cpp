#include "economy/timedbags/TimedBagManager.h"

void TimedBagManager::OnFrame() {}
