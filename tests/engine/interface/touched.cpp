/*
 * Holds the COMPONENT entry for Touched in one source, outside the shared header.
 */
#include "touch_test.h"

COMPONENT(Touched)
