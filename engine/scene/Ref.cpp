#include "engine/scene/Ref.h"

#include <cstdlib>
#include <stdexcept>

#include "engine/base/Text.h"

namespace engine {

// A stack of the unused slots. Never freed, like the generations: entities in statics may be destroyed later.
static uint32_t* freeSlots = nullptr;
static uint32_t slotCount = 0, freeCount = 0;

Entity::Entity() {
    if (freeCount == 0) {
        uint32_t more = slotCount ? slotCount * 2 : 1024;
        generations_ = static_cast<uint32_t*>(std::realloc(generations_, more * sizeof(uint32_t)));
        freeSlots = static_cast<uint32_t*>(std::realloc(freeSlots, more * sizeof(uint32_t)));
        if (!generations_ || !freeSlots) std::abort();
        for (uint32_t slot = more; slot-- > slotCount;) {
            generations_[slot] = 1;
            freeSlots[freeCount++] = slot;
        }
        slotCount = more;
    }
    handle_.slot = freeSlots[--freeCount];
    handle_.generation = generations_[handle_.slot];
}

Entity::~Entity() {
    Expire();
}

void Entity::Expire() {
    if (!IsAlive()) return;
    if (++generations_[handle_.slot] == 0) generations_[handle_.slot] = 1;
    freeSlots[freeCount++] = handle_.slot;
}

std::string Entity::Description() const {
    return "an object";
}

void FailOnMissingReference(const char* type) {
    throw std::runtime_error(Str("use of a reference that is none (", type, ")"));
}

}  // namespace engine
