#pragma once
#include "call.h"

std::string LoadChildren(Call& call);
std::string CreateChild(Call& call);
std::string ConnectChild(Call& call);
std::string LoadChild(Call& call);
std::string SaveChild(Call& call);
std::string DeleteChild(Call& call);

std::string LoadGarden(Call& call);
std::string SaveGarden(Call& call);
std::string LoadBlockbuilder(Call& call);
std::string SaveBlockbuilder(Call& call);

/// The child that the first place of the path names, if the account sees it; else refuses with the error id.
std::int64_t ChildInPath(Call& call, int refusal);
