#pragma once
// The news board, which the phone's news service shows over the game.
#include <memory>
#include <string>

#include "engine/scene/Component.h"

class NewsfeedManager;

struct NewsfeedSettings {
    std::string ApplicationId;
    bool IsSandbox = false;
    bool HasToShowBadge = false;
    int MinimumSessionDuration = 0;
};

// This base class is the stub for devices without a news service: there is never any news.
class NewsfeedService {
public:
    virtual ~NewsfeedService() = default;
    virtual void Start(NewsfeedManager& /*delegate*/) {}
    virtual bool IsRunning() const { return false; }
    virtual void ShowBoard() {}
    virtual bool ShowUrgentBoard() { return false; }
    virtual void DismissBoard() {}
    virtual bool CanShowUrgentBoard() const { return false; }
    virtual int GetUnreadUrgentMessagesCount() const { return 0; }
    virtual int GetUnreadMessagesCount() const { return 0; }
    virtual int GetMessagesCount() const { return 0; }
    virtual void SetPayingUser(bool /*isPaying*/) {}
};

class NewsfeedManager : public engine::Component {
public:
    void StartService(std::unique_ptr<NewsfeedService> service) {
        service_ = std::move(service);
        service_->Start(*this);
    }

    bool IsRunning() const { return service_->IsRunning(); }
    bool isShowingNewsfeed() const { return isShowing_; }
    void ShowBoard() { service_->ShowBoard(); }
    bool ShowUrgentBoard() { return service_->ShowUrgentBoard(); }
    void DismissBoard() { service_->DismissBoard(); }
    bool CanShowUrgentBoard() const { return service_->CanShowUrgentBoard(); }
    int GetUnreadUrgentMessagesCount() const { return service_->GetUnreadUrgentMessagesCount(); }
    int GetUnreadMessagesCount() const { return service_->GetUnreadMessagesCount(); }
    int GetMessagesCount() const { return service_->GetMessagesCount(); }
    void SetPayingUser(bool isPaying) { service_->SetPayingUser(isPaying); }

    // Called by the service
    NewsfeedSettings GetSettings() const { return Game_GetSettings(); }
    void OnBoardWillAppear() { Game_OnBoardWillAppear(); }
    void OnBoardDidAppear() {
        isShowing_ = true;
        Game_OnBoardDidAppear();
    }
    void OnBoardWillDisappear() { Game_OnBoardWillDisappear(); }
    void OnBoardDidDisappear() {
        isShowing_ = false;
        Game_OnBoardDidDisappear();
    }
    void OnAvailabilityChanged(bool available) { Game_OnAvailabilityChanged(available); }
    void OnUnreadMessagesCountChanged(int count) { Game_OnUnreadMessagesCountChanged(count); }

protected:
    virtual NewsfeedSettings Game_GetSettings() const = 0;
    virtual void Game_OnBoardWillAppear() {}
    virtual void Game_OnBoardDidAppear() {}
    virtual void Game_OnBoardWillDisappear() {}
    virtual void Game_OnBoardDidDisappear() {}
    virtual void Game_OnAvailabilityChanged(bool /*available*/) {}
    virtual void Game_OnUnreadMessagesCountChanged(int /*count*/) {}

private:
    std::unique_ptr<NewsfeedService> service_;
    bool isShowing_ = false;
};
