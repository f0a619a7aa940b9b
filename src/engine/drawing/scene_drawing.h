#pragma once
#include "engine/drawing/draw_list.h"

/// What the cameras and canvases show now, the hindmost first:
///
///     for each camera, by order:   background │ scene things, far to near │ its canvases
///     canvases over everything, by order
void DrawScene(DrawList& list);
