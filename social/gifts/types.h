#pragma once
// What the parts of the gift system share.
#include <cstdint>
#include <string>
#include <vector>

#include "services/platform/UnixTimeStampUtil.h"

namespace gifts {

enum class Flow {
    AcceptGift,
    AcceptGiftAndReturn,
    AcceptGiftRequest,
    AcceptGiftRequestSuggestion,
    SendGifts,
    RequestGifts,
    AcceptAll
};

class FlowEventsListener {
public:
    virtual void OnGiftFlowBegin(Flow flow) = 0;
    virtual void OnGiftFlowEnd(Flow flow, bool success) = 0;  // called once, also when the connection is lost

protected:
    ~FlowEventsListener() = default;
};

class UiRefreshRequestListener {
public:
    virtual void OnUiRefreshRequested() = 0;  // the inbox may have changed

protected:
    ~UiRefreshRequestListener() = default;
};

using UserIds = std::vector<std::string>;

// The clock of all cooldowns and dates of gifts: whole seconds of the device's local time.
inline int64_t Now() {
    return UnixTimeStampUtil::ConvertToLongSeconds(engine::DateTime::Now());
}

inline const char* FlagText(bool flag) {
    return flag ? "True" : "False";
}

}  // namespace gifts
