#include "app/packages/AssetBundleManifest.h"

#include <algorithm>

#include "engine/base/Bytes.h"
#include "engine/base/Json.h"

static bool IsHash(std::string_view text) {
    return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

bool AssetBundleManifest::IsPlainName(std::string_view name) {
    return !name.empty() && !name.starts_with('.') && engine::PercentEncode(name) == name;
}

std::shared_ptr<const AssetBundleManifest> AssetBundleManifest::Parse(std::string_view json) {
    engine::Json root;
    if (!engine::ParseJson(json, root) || !root.IsObject()) return nullptr;
    auto manifest = std::make_shared<AssetBundleManifest>();
    for (const auto& [name, description] : root.Object()) {
        Entry& entry = manifest->packages[name];
        entry.hash = description["hash"].Text();
        for (const engine::Json& needed : description["dependencies"].List())
            entry.dependencies.push_back(needed.Text());
        if (!IsPlainName(name) || !IsHash(entry.hash) || !std::ranges::all_of(entry.dependencies, IsPlainName))
            return nullptr;
    }
    return manifest;
}
