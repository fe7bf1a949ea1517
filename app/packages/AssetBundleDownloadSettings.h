#pragma once
// Whether content packages are fetched at all.
#include "engine/scene/PerRun.h"

class AssetBundleDownloadSettings {
public:
    // True: all content is built in, and no package is downloaded. Managers read it when they are created.
    static inline engine::PerRun<bool> SkipAllDownloads{true};
};
