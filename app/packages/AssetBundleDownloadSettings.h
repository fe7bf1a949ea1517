#pragma once
// Whether content packages are fetched at all.
#include "engine/scene/PerRun.h"

class AssetBundleDownloadSettings {
public:
    // All content is built in: no package is asked for. Managers read it when they are created.
    static inline engine::PerRun<bool> SkipAllDownloads{true};
};
