#pragma once
#include "call.h"

/// Everything that opens in a browser, and what tests ask for.
Answer AnswerBrowser(Call& call);
