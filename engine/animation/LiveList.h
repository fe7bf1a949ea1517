#pragma once
// Components that a system updates each frame, in the order in which they were added. The callback of ForEach() may add
// and remove components.
#include <algorithm>
#include <exception>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

template <class T>
class LiveList {
public:
    void Add(T* component) { all_.push_back(component); }
    void Remove(T* component) { std::replace(all_.begin(), all_.end(), component, static_cast<T*>(nullptr)); }

    // An exception in one call is logged, and the others go on.
    template <class Call>
    void ForEach(const Call& call) {
        for (size_t i = 0; i < all_.size(); ++i) {
            T* component = all_[i];
            try {
                if (component) call(*component);
            } catch (const std::exception& e) {
                Log::Error(Str(component->Description(), ": ", e.what()));
            }
        }
        std::erase(all_, nullptr);
    }

private:
    std::vector<T*> all_;
};

}  // namespace engine
