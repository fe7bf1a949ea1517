#pragma once
#include "engine/base/EnumNames.h"
#include "engine/device/DeviceProfile.h"

// The device's memory, in three classes.
class MemoryInfo {
public:
    enum class RamCategory { Small, Standard, High };

    static constexpr int SMALL_RAM_BOUND = 1060;  // megabytes
    static constexpr int HIGH_RAM_BOUND = 3600;

    static double GetUsedRam() { return static_cast<double>(engine::DeviceProfile::UsedMemory() >> 10) / 1024; }
    static RamCategory GetDeviceRamCategory() {
        int megabytes = engine::DeviceProfile::Current().memoryMegabytes;
        return megabytes <= SMALL_RAM_BOUND ? RamCategory::Small
               : megabytes < HIGH_RAM_BOUND ? RamCategory::Standard
                                            : RamCategory::High;
    }
};

template <>
struct engine::EnumNames<MemoryInfo::RamCategory> {
    using Category = MemoryInfo::RamCategory;
    static constexpr EnumName<Category> names[] = {
        {"Small", Category::Small}, {"Standard", Category::Standard}, {"High", Category::High}};
};
