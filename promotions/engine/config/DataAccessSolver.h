#pragma once
#include "engine/scene/PerRun.h"
#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class DataAccessBaseVO;

// Creates late-resolved values (DataAccess.h) and resolves them.
class DataAccessSolver {
public:
    static bool isDataAccess(const Value& field) { return !field["dataAccess"].IsNull(); }
    static std::shared_ptr<DataAccessBaseVO> getDataAccess(const Value& data);  // nullptr for an unknown "type"
    static Value solve(std::shared_ptr<DataAccessBaseVO> dataAccess);  // follows references to the end; null for a loop

    // The tree that indirect and template values read, shared by all promotion systems.
    static void loadIndirectData(Value data) { *indirections_ = std::move(data); }
    static Value getIndirectDataForKey(const TextList& key);

private:
    static inline engine::PerRun<Value> indirections_{ValueMap()};
};

}  // namespace tessaron::promotionsystem
