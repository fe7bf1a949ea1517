#include "promotions/engine/config/DataAccessSolver.h"

#include "promotions/engine/config/DataAccess.h"
#include "promotions/engine/PromoSystemMain.h"

namespace tessaron::promotionsystem {

template <class... Kinds>
static std::shared_ptr<DataAccessBaseVO> MakeOneOf(const Value& data) {
    std::shared_ptr<DataAccessBaseVO> made;
    ((made = data["type"].Text() == Kinds::TYPE ? PromoVO::Make<Kinds>(nullptr, data) : nullptr) || ...);
    return made;
}

std::shared_ptr<DataAccessBaseVO> DataAccessSolver::getDataAccess(const Value& data) {
    return MakeOneOf<DataAccessABTestVO, DataAccessLocalizationVO, DataAccessPlatformVO, DataAccessUserPropertyVO,
                     DataAccessNumberPropertyVO, DataAccessIndirectVO, DataAccessIndirectTemplateVO>(data);
}

Value DataAccessSolver::solve(std::shared_ptr<DataAccessBaseVO> dataAccess) {
    // Indirect data can refer to itself. One limit counts all references of a value, including the references in nested
    // values.
    constexpr int kMaxLinks = 256;
    static int depth = 0, links = 0;
    if (depth++ == 0) links = 0;
    struct Nesting {
        ~Nesting() { --depth; }
    } nesting;

    while (dataAccess) {
        if (++links > kMaxLinks) {
            if (links == kMaxLinks + 1) PromoSystemMain::warn("A late-resolved value refers to itself");
            break;
        }
        Value value = dataAccess->execute();
        if (!isDataAccess(value)) return value;
        dataAccess = getDataAccess(value["dataAccess"]);
    }
    return {};
}

Value DataAccessSolver::getIndirectDataForKey(const TextList& key) {
    const Value* node = &*indirections_;
    for (const std::string& step : key) node = &(*node)[step];
    return *node;
}

}  // namespace tessaron::promotionsystem
