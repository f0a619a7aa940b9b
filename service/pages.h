#pragma once
#include "call.h"

// Pages for a browser, in German, or in English with "?lang=en".

Answer ShowTerms(Call& call);
Answer ShowPrivacy(Call& call);
Answer ShowHelp(Call& call);

Answer ShowOverview(Call& call);  // for developers: accounts, and what else lies here
Answer ShowMails(Call& call);     // what the service would have sent
Answer OpenMail(Call& call);      // the link in such a mail
