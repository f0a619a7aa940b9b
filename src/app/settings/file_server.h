#pragma once
#include "engine/tasks/task.h"

/// The file server's small files, which tell the app what changed since it was built. Nothing depends on them: what is
/// missing, comes too late, or with any other answer than 200, is none.
///
///     if (auto text = co_await FileServer::Read("app/versioncheck/version.json")) ...
namespace FileServer {

TaskOf<std::optional<std::string>> Read(std::string path);  // the start and the children wait for it: 5 s at most
/// Beside these lie larger ones at an address of their own.
TaskOf<std::optional<std::string>> ReadFromStorage(std::string path);

}  // namespace FileServer
