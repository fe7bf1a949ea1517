// Weak, empty stand-ins that take whole messages; the connection's own sources win.
#include "net/ServerConnection.h"
#include "protocol/game_starting.h"
#include "protocol/req.h"

[[gnu::weak]] void ServerConnection::DispatchLocalResponse(vazizo::req) {}
[[gnu::weak]] void ServerConnection::GameStartingReceived(vazizo::game_starting, bool) {}
