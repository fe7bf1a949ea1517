#pragma once
// The packages of a family. It is the file AssetBundleManifest.json in a package of its own:
//     {"kit_7": {"hash": "<MD5 of the archive>", "dependencies": ["cloth"]}, "cloth.hd": {"hash": "…"}}
// What follows a point in a name is a variant.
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

    // None when it is no such text, or has a name or a hash that would lead to another folder.
    static std::shared_ptr<const AssetBundleManifest> Parse(std::string_view json);
    static bool IsPlainName(std::string_view name);  // fit for a file and for a part of an address

    engine::OrderedMap<std::string, Entry> packages;
};
