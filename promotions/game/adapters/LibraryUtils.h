#pragma once
#include <optional>

#include "engine/base/Json.h"
#include "promotions/game/types.h"

namespace tessaron::promotionsystem {
class PopupActionParametersVO;
class PopupActionVO;
class WaitForEventTrigger;
}  // namespace tessaron::promotionsystem

namespace Brum_PromotionSystem {

namespace library = tessaron::promotionsystem;

// Converts the promotion engine's values to the game's types. Without an action the result is empty.
struct LibraryUtils {
    static std::optional<engine::JsonList> LoadConfig(const std::string& configStr);  // none if it is empty or broken

    static std::string ConvertActionTypeFromLibrary(const library::PopupActionVO* popupAction);
    static std::string ConvertActionParameterFromLibrary(const library::PopupActionVO* popupAction);
    static std::string ActionParameter(const std::string& type, const library::PopupActionParametersVO& parameters);
    static TextList ConvertActionSuccessEventsFromLibrary(const library::PopupActionVO* popupAction);
    static TextList ConvertActionFailureEventsFromLibrary(const library::PopupActionVO* popupAction);
    static TextList ActionEventsToList(const library::WaitForEventTrigger* events);
    static TextList LibraryArrayToStringList(const engine::JsonList& collection);
};

}  // namespace Brum_PromotionSystem
