#pragma once
#include "call.h"

// Pages for a browser, in German, or in English with "?lang=en".

Answer ShowTerms(Call& call);
Answer ShowPrivacy(Call& call);
Answer ShowHelp(Call& call);

Answer ShowMails(Call& call);  // what the service would have sent
Answer OpenMail(Call& call);   // the link in such a mail, in the language of the app that asked for it

Answer Page(std::string_view language, std::string_view title, std::string_view body);
std::string Escaped(std::string_view text);
