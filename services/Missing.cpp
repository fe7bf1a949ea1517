// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "services/ads/ZazivoDuradAri.h"
#include "services/notices/NotificationsManager.h"
#include "services/platform/FacebookManager.h"
#include "services/platform/VazizoNewsfeed.h"
#include "services/platform/ZororuVuruRu.h"

MISSING auto FacebookManager::CheckPermission(Text permission) const -> bool { return {}; }
MISSING auto FacebookManager::IsLoggedIn() const -> bool { return {}; }
MISSING auto NotificationsManager::EnqueueNotification(Notice data) -> void {}
MISSING auto NotificationsManager::Instance() -> NotificationsManager* { return {}; }
MISSING auto VazizoNewsfeed::AreThereShowableUrgents() const -> bool { return {}; }
MISSING auto VazizoNewsfeed::DismissBoard() -> void {}
MISSING auto VazizoNewsfeed::GetMessagesCount() const -> int { return {}; }
MISSING auto VazizoNewsfeed::GetUnreadMessagesCount() const -> int { return {}; }
MISSING auto VazizoNewsfeed::Instance() -> VazizoNewsfeed* { return {}; }
MISSING auto VazizoNewsfeed::ParametersCheckIsAllowed() -> bool { return {}; }
MISSING auto VazizoNewsfeed::SetPayingUser(bool isPaying) -> void {}
MISSING auto VazizoNewsfeed::ShowBoard() -> void {}
MISSING auto VazizoNewsfeed::ShowUrgentBoard() -> bool { return {}; }
MISSING auto VazizoNewsfeed::isShowingNewsfeed() const -> bool { return {}; }
MISSING auto ZazivoDuradAri::CanRequestNonBlockingAdBreak() const -> bool { return {}; }
MISSING auto ZazivoDuradAri::Instance() -> ZazivoDuradAri* { return {}; }
MISSING auto ZazivoDuradAri::RequestNonBlockingAdBreak(std::function<bool()> isContextValid) -> void {}
MISSING auto ZororuVuruRu::Instance() -> ZororuVuruRu* { return {}; }
