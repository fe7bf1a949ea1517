#include "events/RAMData.h"

#include <algorithm>

bool RAMData::HasListener(const ISpecialEventStateListener* listener) const {
    return std::ranges::count(listeners, listener) > 0;
}

void RAMData::AddListener(ISpecialEventStateListener* listener) {
    if (listener && !HasListener(listener)) listeners.push_back(listener);
}

std::string RAMData::ToString() const {
    return engine::Str(packageName, " (", listeners.size(), " listeners)");
}
