#include "core/CoreUtils.h"

#include "engine/scene/Content.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

std::string CoreUtils::forcedDataPath;

std::string CoreUtils::GetFullPath(std::string_view localFilename, bool noCache) {
    std::string base = forcedDataPath;
    if (base.empty()) {
        const std::string& content = engine::Content::Folder();
        base = "file://" + content.substr(0, content.rfind('/'));
    }
    std::string path = engine::Str(base, "/", localFilename);
    return noCache ? engine::Str(path, "?nocache=", engine::ToInt64(engine::Time::SinceStartup() * 1000)) : path;
}

const engine::TypeInfo* CoreUtils::GetType(std::string_view typeName) {
    const engine::TypeInfo* type = engine::TypeInfo::Find(typeName);
    return type ? type : engine::TypeInfo::Find(typeName.substr(typeName.rfind('.') + 1));
}
