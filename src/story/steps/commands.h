#pragma once
#include <string_view>

class TxCutscene;

namespace story::steps {

/// Does what one command of a step says. One that makes no sense is refused, see `Refuse`.
void Execute(std::string_view command, TxCutscene& scene);

}  // namespace story::steps
