/*
 * Builds the version text and writes it into the label at the start and after each tap, which
 * switches between the short and the long form.
 */
#include "app/widgets/version_label.h"
#include "app/settings/build_settings.h"
#include "app/settings/device.h"
#include "engine/data/text.h"
#include "engine/drawing/text.h"
#include <fmt/format.h>

COMPONENT(tobixVersion)

std::string tobixVersion::GetVersionString(bool full) {
    const VelmorSettings* build = VelmorSettings::instance();
    std::string version = (build ? build->version() : TxSemanticVersion()).ToString();
    // Without build settings there is only the default version, even for the full form; the lines
    // below need the build.
    if (!build || !full) return version;
    std::string made = fmt::format("{}    {}    {}", build->gitHash, build->buildDate, ThisDevice::Runtime());
    // Trim removes the outer blanks that an empty first or last part would leave inside the
    // brackets.
    return version + "  (" + Trim(made) + ")";
}

void tobixVersion::Started() { Need<Text>().Words(GetVersionString(showFullVersionString)); }

void tobixVersion::OnClick() {
    showFullVersionString = !showFullVersionString;
    Need<Text>().Words(GetVersionString(showFullVersionString));
}
