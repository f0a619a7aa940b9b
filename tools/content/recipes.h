/// How each kind of content file becomes what the app loads. A recipe reads its source and says which items come of
/// it; the work itself waits in the items until it's known whether it is needed.
#pragma once

#include "content.h"

using Items = std::vector<Item>;

Items Picture(const Source&, const Content&);
Items Character(const Source&, const Content&);
Items TextAsset(const Source&, const Content&);
Items Template(const Source&, const Content&);
/// One spoken clip in every language that is written; a recording of the same name takes its place.
Items Voice(const Source&, const Content&);
/// Many short clips, one a line.
Items Voices(const Source&, const Content&);
Items Sound(const Source&, const Content&);
Items Recording(const Source&, const Content&);
/// An installed font of the file's name, which so ships with the content.
Items Font(const Source&, const Content&);
Items Scene(const Source&, const Content&);
Items AsItIs(const Source&, const Content&);

/// The texts of the screens: one table out of all files in texts/.
Items TextTable(const SourceTree&);
