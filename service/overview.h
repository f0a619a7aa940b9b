#pragma once
#include "call.h"

// Pages for those who try the app, in place of a school's portal and a helpdesk.

Answer ShowOverview(Call& call);  // accounts, the children of schools, and what else lies here
Answer ShowTickets(Call& call);
