#include "engine/base/Heap.h"

#include <malloc.h>
#include <sys/mman.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <limits>

#include "engine/base/Workers.h"

namespace engine {

// Elsewhere, and under the address sanitizer, the allocator is another one.
#if defined(__GLIBC__) && defined(MADV_POPULATE_WRITE) && !defined(__SANITIZE_ADDRESS__)

void Heap::KeepFreedMemory() {
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
    mallopt(M_ARENA_MAX, 1);  // so that the main thread can reuse what a worker has freed
}

void Heap::Reserve(size_t ready) {
    constexpr size_t kRoom = 1 << 30;  // reserves addresses, uses no memory
    constexpr uintptr_t kHugePage = 2 << 20;
    constexpr uintptr_t kWorkers = 4;
    const size_t used = mallinfo2().arena;
    if (used >= kRoom) return;
    void* block = std::malloc(kRoom - used);
    if (!block) return;
    const uintptr_t address = reinterpret_cast<uintptr_t>(block);
    const uintptr_t first = address / kHugePage + 1, last = (address + kRoom - used) / kHugePage;
    std::free(block);
    const uintptr_t end = std::min(last, (address + ready - std::min(ready, used)) / kHugePage);
    const auto advise = [](uintptr_t page, uintptr_t pages, int advice) {
        madvise(reinterpret_cast<void*>(page * kHugePage), pages * kHugePage, advice);
    };
    advise(first, last - first, MADV_HUGEPAGE);
    // Populating changes no contents, so the memory may be in use meanwhile.
    for (uintptr_t worker = 0; worker < kWorkers; ++worker)
        Workers::Run([=] {
            for (uintptr_t page = first + worker; page < end && !Workers::IsQuitting(); page += kWorkers)
                advise(page, 1, MADV_POPULATE_WRITE);
        });
}

#else

void Heap::KeepFreedMemory() {}
void Heap::Reserve(size_t) {}

#endif

}  // namespace engine
