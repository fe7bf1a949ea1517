#pragma once

// Callbacks for the connection (ServerConnection::Subscribe). Unsubscribe before destroying the listener.
class IConnectionStateListener {
public:
    virtual void OnConnectionAcquired() = 0;
    virtual void OnConnectionLost(bool requested) = 0;  // requested: the player has logged in elsewhere

protected:
    ~IConnectionStateListener() = default;
};
