#pragma once
#include "engine/scene/PerRun.h"
#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class DataAccessBaseVO;

// Builds late-resolved values and works them out.
class DataAccessSolver {
public:
    static bool isDataAccess(const Value& field) { return !field["dataAccess"].IsNull(); }
    static std::shared_ptr<DataAccessBaseVO> getDataAccess(const Value& data);  // none for an unknown "type"
    static Value solve(std::shared_ptr<DataAccessBaseVO> dataAccess);  // to the end of its chain; null for a circle

    // The tree that indirect and template values read, shared by all promotion systems.
    static void loadIndirectData(Value data) { *indirections_ = std::move(data); }
    static Value getIndirectDataForKey(const TextList& key);

private:
    static inline engine::PerRun<Value> indirections_{ValueMap()};
};

}  // namespace tessaron::promotionsystem
