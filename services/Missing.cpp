// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "services/ads/ZazivoDuradAri.h"
#include "services/platform/FacebookManager.h"
#include "services/platform/VazizoNewsfeed.h"

MISSING auto FacebookManager::IsLoggedIn() const -> bool { return {}; }
MISSING auto VazizoNewsfeed::DismissBoard() -> void {}
MISSING auto VazizoNewsfeed::Instance() -> VazizoNewsfeed* { return {}; }
MISSING auto VazizoNewsfeed::SetPayingUser(bool isPaying) -> void {}
MISSING auto VazizoNewsfeed::isShowingNewsfeed() const -> bool { return {}; }
MISSING auto ZazivoDuradAri::CanRequestNonBlockingAdBreak() const -> bool { return {}; }
MISSING auto ZazivoDuradAri::Instance() -> ZazivoDuradAri* { return {}; }
MISSING auto ZazivoDuradAri::RequestNonBlockingAdBreak(std::function<bool()> isContextValid) -> void {}
