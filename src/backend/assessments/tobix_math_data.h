#pragma once
#include "engine/data/mixed_value.h"
#include <boost/describe.hpp>

/// The tasks of a math assessment, one table a test, and its evaluation request as a tenth. Row 0 names the columns.
struct TobixMathData {
    TobixMathData() = default;
    explicit TobixMathData(std::uint64_t subuserId) : subuserId(subuserId) {}

    std::uint64_t subuserId = 0;
    std::vector<MixedRow> rzList, zaList, mvList, zvList, reList, ztList, zsList, msList, fzList, evalList;

    std::string rz, za, mv, zv, re, zt, zs, ms, fz,
        eval;  // as they travel; a text that was read stays unless its rows are set

    void BeforeWriting();
};
BOOST_DESCRIBE_STRUCT(TobixMathData, (), (rz, za, mv, zv, re, zt, zs, ms, fz, eval))
