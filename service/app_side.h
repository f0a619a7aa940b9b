#pragma once
#include "call.h"

/// Everything that the app itself asks: the backend, the file server, the tracking endpoint and the helpdesk.
Answer AnswerApp(Call& call);
