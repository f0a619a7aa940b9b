#include "app/widgets/version_label.h"
#include "app/settings/build_settings.h"
#include "engine/data/text.h"
#include "engine/drawing/text.h"

COMPONENT(tobixVersion)

std::string tobixVersion::GetVersionString(bool full) {
    const VelmorSettings* build = VelmorSettings::instance();
    std::string version = (build ? build->version() : TxSemanticVersion()).ToString();
    return build && full ? version + "  (" + Trim(build->gitHash + "    " + build->buildDate) + ")" : version;
}

void tobixVersion::Started() { Need<Text>().Words(GetVersionString(showFullVersionString)); }

void tobixVersion::OnClick() {
    showFullVersionString = !showFullVersionString;
    Need<Text>().Words(GetVersionString(showFullVersionString));
}
