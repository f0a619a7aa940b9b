#pragma once
#include "backend/subuser.h"

/// Sends a result of a child and adds it to those that are here. Tries it six times.
TaskOf<bool> UploadResult(Ref<Subuser> child, std::string kind, std::string body);
