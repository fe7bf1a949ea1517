#pragma once
// The backend inside the game, which answers when there is no server.
class OfflineBackendService {
public:
    static void SynchronizeCurrencyBalances();  // the player's money becomes what it has saved
};
