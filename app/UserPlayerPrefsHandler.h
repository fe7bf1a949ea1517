#pragma once
// What the menus remember from one run to the next. Most of it is saved for the player who is signed in at the call.
#include <vector>

#include "core/Manager.h"

enum class GameplayTypes;
struct CustomizationItemData;

class UserPlayerPrefsHandler : public Manager<UserPlayerPrefsHandler> {
public:
    // ==== Items for the locker room that the player hasn't looked at yet. An item received twice is listed twice.

    void ReloadNewItemsList();                                // loads the list of the player who is signed in now
    void AddNewItem(int id) { newItemsList_.push_back(id); }  // saved by the next UpdateItemsList
    void AddNewItem(const CustomizationItemData& newItem);
    void RemoveNewItem(int newItemId);
    void UpdateItemsList();   // saves the list, and updates the footer's count
    void FreeNewItemsList();  // empties the list, also the saved one
    void SetItemsNotNew();    // empties only the saved list, for the next run
    bool ItemIsInList(int itemId) const;
    const std::vector<int>& GetNewItemsList() const { return newItemsList_; }
    int GetNewItemsCount() const { return static_cast<int>(newItemsList_.size()); }
    void SetIsInCustomize(bool isThere);  // stays true if the game ends in the locker room
    bool GetIsInCustomize() const;

    // ==== The badge on the footer's friends button, for guests. Once seen, it stays away for some runs.

    bool GuestFriendBadgeShown() const { return guestFriendsBadgeShown_; }
    void SetGuestFriendBadgeShown(bool shown);
    int GetSessionsCount() const { return guestFriendsSessionsCount_; }  // runs since it was seen

    // ==== Career and tiers

    void SetGameDataOnCareerEnter();
    int GetLastVersionPlayed() const { return lastVersion_; }  // the client's, when the career was last entered
    int GetLastCareerChaptersNumber() const { return lastCareerChaptersNum_; }
    int GetLastTierId(GameplayTypes gameplayType) const;
    void SetLastTierId(GameplayTypes gameplayType, int tierId);

    // ==== Kits of clubs

    bool IsOfficialKitNew(int id) const;
    void SetNewOfficialKitsIdShown(int id) { SetNewOfficialKitsIdsShown({id}); }
    void SetNewOfficialKitsIdsShown(const std::vector<int>& shownIds);

    // ==== Popups that open by themselves once

    int GetGiftPopupCounter() const;
    void SetGiftPopupCounter(int val);
    int GetGiftPopupLastCounterUpdateDate() const;
    void SetGiftPopupLastCounterUpdateDate(int utcTime);
    bool GetWorldChampionshipAutoOpenPopup() const;  // true until it has opened
    void SetWorldChampionshipAutoOpenPopup();
    bool GetSpecialEventAutoOpenPopup() const;  // likewise
    void SetSpecialEventAutoOpenPopup();
    bool GetWorldChampionshipSawFireworks(int eventId) const;
    void SetWorldChampionshipSawFireworks(int eventId);

    void OnCreate() override;

private:
    void SaveNewOfficialKitsIds() const;

    std::vector<int> newItemsList_, shownNewOfficialKitsIds_;
    int guestFriendsSessionsCount_ = 1;
    bool guestFriendsBadgeShown_ = false;
    int lastVersion_ = 0, lastCareerChaptersNum_ = 0;
};
