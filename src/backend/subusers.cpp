#include "backend/subusers.h"

COMPONENT(Subusers)
