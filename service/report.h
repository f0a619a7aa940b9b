#pragma once
#include "call.h"

/// The result of an assessment as a PDF file, for parents: /pdf/LANGUAGE/TEMPLATE/NAME.pdf?q=SUMMARY&v=CHECK
Answer ShowReport(Call& call);
