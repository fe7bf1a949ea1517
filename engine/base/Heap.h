#pragma once
// Memory that is touched for the first time costs a page fault every 4 KB, which takes far longer than filling it,
// above all in a virtual machine. So the program uses its memory again instead of asking the system anew for every
// picture.
#include <cstddef>

namespace engine {

class Heap {
public:
    static void KeepFreedMemory();  // before the first thread starts
    // Workers take the page faults of so many bytes in all; what is used beyond them comes in pages of 2 MB.
    static void Reserve(size_t ready);
};

}  // namespace engine
