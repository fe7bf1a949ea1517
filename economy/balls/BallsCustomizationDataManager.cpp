#include "economy/balls/BallsCustomizationDataManager.h"

void BallsCustomizationDataManager::OnPackageLoadInRAMEnded(const std::string&) {}
void BallsCustomizationDataManager::OnStart() {}
void BallsCustomizationDataManager::OnEnd() {}
