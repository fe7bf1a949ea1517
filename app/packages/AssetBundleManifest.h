#pragma once
// Lists the packages of one family (see AssetBundleManager2.h). It is AssetBundleManifest.json in a package of its own:
//     {"kit_7": {"hash": "<MD5 of the archive>", "dependencies": ["cloth"]}, "cloth.hd": {"hash": "…"}}
// The part of a name after a dot is the variant.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"

class AssetBundleManifest {
public:
    struct Entry {
        std::string hash;
        std::vector<std::string> dependencies;
    };

    // nullptr if the text is invalid, or if a name or hash in it could lead out of the cache folder.
    static std::shared_ptr<const AssetBundleManifest> Parse(std::string_view json);
    static bool IsPlainName(std::string_view name);  // usable as a file name and in an address

    engine::OrderedMap<std::string, Entry> packages;
};
