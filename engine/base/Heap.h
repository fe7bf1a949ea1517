#pragma once
// Memory that is touched for the first time costs a page fault every 4 KB, which takes far longer than filling it,
// above all in a virtual machine. So the program reuses freed memory instead of asking the system for new memory for
// every picture.
#include <cstddef>

namespace engine {

class Heap {
public:
    static void KeepFreedMemory();  // before the first thread starts
    // Worker threads touch new memory until the heap has `ready` bytes, so that using those costs no page faults.
    // Memory beyond them comes in pages of 2 MB.
    static void Reserve(size_t ready);
};

}  // namespace engine
