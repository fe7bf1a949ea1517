#pragma once

// Counts what the player does with gifts, from OnGiftActionBegin to OnGiftActionEnd.
struct GiftingData {
    struct Accepted {
        int count = 0;
        int amount = 0;
    };

    Accepted freeGifts, friendsGifts;
    int acceptedRequests = 0;
    int requested = 0;
    int sent = 0;
    int sentAsSuggested = 0;
    int inboxGifts = 0, inboxRequests = 0;  // waiting at OnGiftActionBegin

    void OnSendingGifts(int count) { sent += count; }
    void OnRequestingGifts(int count) { requested += count; }
};
