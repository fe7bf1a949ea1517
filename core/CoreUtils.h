#pragma once
// Addresses of local files, types by name, and shuffling.
#include <string>
#include <string_view>

#include "core/collections/Collections.h"

namespace engine {
class TypeInfo;
}

class CoreUtils {
public:
    static std::string forcedDataPath;  // instead of "file://" and the folder above the content

    static std::string GetFullPath(std::string_view localFilename, bool noCache = false);
    static const engine::TypeInfo* GetType(std::string_view typeName);  // also "Module.Name"; nullptr if unknown

    template <class T>
    static void Shuffle(std::vector<T>& a, engine::Random& rng) {
        Vosk::Core::Collections::Shuffle(a, rng);
    }
};
