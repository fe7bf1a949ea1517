#pragma once
// Each developer's own lines in the log, with his prefix and colour, and lines with their time in files of the data
// folder.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Loggy : public engine::Component {
public:
    enum class Owners {
        Default,
        Developer1,
        Developer2,
        Developer3,
        Developer4,
        Developer5,
        Developer6,
        Developer7,
        Developer8,
        Developer9
    };
    struct LogOwner {
        Owners owner = Owners::Default;
        std::string prefix;
        engine::Color prefixColor;
    };
    using Context = const engine::SceneObject*;  // what the line is about

    static Loggy* Instance();  // or nullptr

    // Set by the scene: of Developer1, Developer2 and so on.
    std::vector<std::string> prefixes;
    std::vector<engine::Color> prefixColors;

    void RegisterOwner(Owners name);
    void Info(Owners msgOwner, std::string_view message, Context context = nullptr) const {
        Write(msgOwner, "grey", message, context);
    }
    void Warning(Owners msgOwner, std::string_view message, Context context = nullptr) const {
        Write(msgOwner, "yellow", message, context);
    }
    void Error(Owners msgOwner, std::string_view message, Context context = nullptr) const {
        Write(msgOwner, "red", message, context);
    }

    void AddFileToLog(const std::string& key, const std::string& fileName);
    void LogToFile(std::string_view message) const { LogToFile("default", message); }
    void LogToFile(const std::string& key, std::string_view message) const;

    void OnCreate() override;

private:
    void Write(Owners msgOwner, std::string_view color, std::string_view message, Context context) const;

    std::vector<LogOwner> activeOwners_{{Owners::Default, "Loggy default:", engine::Color::White()}};
    std::map<std::string, std::string> filesDict_{{"default", "LoggyFile"}};
};
