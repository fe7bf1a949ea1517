// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"

MISSING auto CharacterCustomizationHandler::JoinCatalogue() -> void {}
MISSING auto CharacterCustomizationHandler::OnEnd() -> void {}
MISSING auto CharacterCustomizationHandler::OnFrame() -> void {}
MISSING auto CharacterCustomizationManager::ClearUnloadedItems(const std::string& unloadedBundleName) -> void {}
MISSING auto CharacterCustomizationManager::InitLoadedItems() -> void {}
MISSING auto CharacterCustomizationManager::OnEnd() -> void {}
