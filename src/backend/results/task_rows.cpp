/*
 * Writes tasks as lines of quoted cells parted by semicolons, with the child's id in front: for
 * child 7, `"7";"3";"a"`.
 */
#include "backend/results/task_rows.h"
#include "backend/transport/constants.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"

std::string RequestTarnuk::ToCSV(std::uint64_t subuserId, const std::vector<MixedRow>& tasks) {
    std::string text;
    for (size_t row = 0; row < tasks.size(); row++) {
        text += '"' + (row == 0 ? "subuser_id" : std::to_string(subuserId));
        for (const MixedValue& value : tasks[row]) {
            // The decimal mark follows the device; a comma can't be taken for the end of a cell.
            std::string cell = value.Text(DeviceDecimalMark(), TarnukConstants::timeOffset);
            // The backend expects three quotes for one. Dates have none.
            text += "\";\"" + Replace(cell, "\"", "\"\"\"");
        }
        text += "\"\n";
    }
    return text;
}
