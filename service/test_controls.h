#pragma once
#include "call.h"

// What tests and trials ask for; README.md tells the forms. Only this machine reaches them.

Answer ShowRequests(Call& call);
Answer ForgetRequests(Call& call);
Answer SetBehaviour(Call& call);
Answer SetTime(Call& call);
Answer MakeAccount(Call& call);
Answer ShowAccount(Call& call);
Answer ChangeChild(Call& call);
Answer OpenNewestMail(Call& call);

/// Inside a transaction.
json::object MakeAccountAsWished(Call& call, const json::object& wish);
