/// How each kind of content file becomes what the app loads. A recipe reads its source and says which items come of
/// it; the work itself waits in the items until it's known whether it is needed.
#pragma once

#include "content.h"

using Items = std::vector<Item>;

Items Picture(const Source&, const SourceTree&, const Options&);
Items Character(const Source&, const SourceTree&, const Options&);
Items TextAsset(const Source&, const SourceTree&, const Options&);
Items Template(const Source&, const SourceTree&, const Options&);
Items Scene(const Source&, const SourceTree&, const Options&);
Items AsItIs(const Source&, const SourceTree&, const Options&);

/// The texts of the screens: one table out of all files in texts/.
Items TextTable(const SourceTree&);
