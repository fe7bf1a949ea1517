#pragma once
// The inbox on the friends' page: gifts, requests and suggestions, each with the button that answers it. The page
// holds it as the template social/gifts/Inbox, which fills its parent and brings its own panel.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "social/gifts/types.h"
#include "social/gifts/UIGiftData.h"

class UIFloatingImageController;
class UIGiftRequestItem;
class WindowedList;

class UIPlayWithFriendsInboxSection : public engine::Component {
public:
    // Set by the template
    engine::Ref<WindowedList> list;
    engine::Ref<engine::SceneObject> scrollerRootGo, scrollBar, noGiftsGo, loadingFeedback;
    engine::Ref<engine::SceneObject> acceptAllButton, requestButton, inviteButton;
    bool inviteButtonAvailable = true;
    engine::Ref<UIFloatingImageController> coinsAnim;
    float coinsAnimDuration = 1;  // seconds

    // Called by the page. `userIds` are the players whose rows the flow answers.
    void LockScroller();
    void UnlockScroller();
    void RefillScroller();
    void OnGiftFlowBegin(gifts::Flow flow, const gifts::UserIds& userIds);
    void OnGiftFlowEnd(gifts::Flow flow, const gifts::UserIds& userIds);  // starts the routine below
    // Plays the rows' animations, lets the page take input again, and refills the list.
    engine::Routine GiftAcceptedCoroutine(gifts::Flow flow, gifts::UserIds userIds);
    gifts::UserIds GetUserIdsOfEveryScrollerEntry() const;
    static bool AreThereSomeAvailableFriendsToGift();

    void StartGiftRequestExitAnim(UIGiftRequestItem& row);
    void OnGiftRequestItemAnimEnded(UIGiftRequestItem& row);
    void SetWaitingExitAnimCompleted(int rows) { waitingTotExitAnimCompleted_ = rows; }
    bool IsWaitingAllExitAnimCompleted() const { return waitingTotExitAnimCompleted_ > 0; }
    void OnFacebookRequestFailure(UIGiftRequestItem* row);  // nullptr: the one that was accepted last

    void StartCoinsAnim(engine::Vector3 position);  // coins fly from there to the currency bar
    bool IsCoinsAnimActive() const { return coinsAnimStartTime_ > 0; }

    void Signal_OnAcceptAllRelease();
    void Signal_OnRequestRelease();
    void Signal_OnInviteRelease();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    using Rows = std::vector<engine::Ref<UIGiftRequestItem>>;

    engine::Routine FillScroller();
    void CreateGiftingScrollerEntriesList();
    void CountEmptiedInbox();
    void ShowButtons(bool shown);

    Rows GetItemsToAnimate(const gifts::UserIds& userIds) const;
    engine::Routine PlayAnswer(gifts::Flow flow, Rows rows);
    void StartGiftAcceptedAnim(UIGiftRequestItem& row);
    void StartAcceptAllCoinsAnim();

    std::vector<UIGiftData> scrollerEntries_;
    engine::RoutineHandle fill_;
    bool holdsBlock_ = false;            // the page takes no input until this section unblocks it
    bool acceptedAGift_ = false;         // since the inbox was last found empty
    int lastScrollerActualItemIdx_ = 0;  // the next fill scrolls to this index
    int waitingTotExitAnimCompleted_ = 0;
    uint64_t coinsBefore_ = 0;  // when the flow began
    engine::Ref<UIGiftRequestItem> acceptingRequestItem_;
    double coinsAnimStartTime_ = -1;
    engine::Vector3 noiseVectorMinOrig_, noiseVectorMaxOrig_;
};
