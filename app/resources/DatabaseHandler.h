#pragma once
// Knows the databases of the game. A second handler destroys its object.
#include "app/resources/Database.h"
#include "engine/scene/PerRun.h"

class DatabaseHandler : public engine::Component {
public:
    std::vector<engine::Ref<IDatabase>> databases;

    // The first database of that type, or nullptr.
    template <class T>
    static T* GetDatabaseOfType() {
        if (const DatabaseHandler* handler = *instance)
            for (IDatabase* database : handler->databases)
                if (T* found = dynamic_cast<T*>(database)) return found;
        return nullptr;
    }
    template <class Asset>
    static const std::vector<Asset>* GetAllResourcesOfType() {
        const auto* database = GetDatabaseOfType<Database<Asset>>();
        return database ? &database->GetAllResourcesOfType() : nullptr;
    }
    void DBReset() { databases.clear(); }

    void OnCreate() override;
    void OnStart() override;

private:
    static inline engine::PerRun<engine::Ref<DatabaseHandler>> instance;
};
