#include "app/resources/DatabaseHandler.h"

#include "core/Order.h"
#include "engine/scene/Type.h"

DESCRIBE(DatabaseHandler) {
    FIELDS(databases);
    type.CreateOrder(CreateRank::Databases);
}

void DatabaseHandler::OnCreate() {
    if (*instance)
        Owner().Destroy();
    else
        *instance = this;
}

void DatabaseHandler::OnStart() {
    for (IDatabase* database : databases) {
        if (database)
            database->CopyValuesFromInspector();
        else
            engine::Log::Warning("[DatabaseHandler] null database entry in list; skipping.");
    }
}
