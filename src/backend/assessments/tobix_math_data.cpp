/*
 * Turns the task tables that have rows into CSV text before the record is written.
 */
#include "backend/assessments/tobix_math_data.h"
#include "backend/results/task_rows.h"

void TobixMathData::BeforeWriting() {
    std::pair<std::string&, const std::vector<MixedRow>&> tables[] = {
        {rz, rzList}, {za, zaList}, {mv, mvList}, {zv, zvList}, {re, reList},
        {zt, ztList}, {zs, zsList}, {ms, msList}, {fz, fzList}, {eval, evalList},
    };
    // Tasks read back from a file have texts but no rows; skipping empty tables keeps those texts.
    for (auto& [text, rows] : tables)
        if (!rows.empty()) text = RequestTarnuk::ToCSV(subuserId, rows);
}
