#pragma once
#include "call.h"

/// Everything below this path is the backend's.
constexpr std::string_view stage = "/prod_v5";

/// Checks key, date and signature, has the request answered, and stores what it changed, whole or not at all.
Answer AnswerBackend(Call& call);

// What a request has to look like

enum class Kind { Text, Whole, Number, Flag, Texts, Wholes, Record, Date, JsonText, Rows, Anything };
struct Member {
    std::string_view name;
    Kind kind;
    int missing = 0;  // the error id that answers a request without it
};
using Members = std::vector<Member>;
Members Joined(Members first, const Members& second);
/// The body as a record that has exactly these members.
json::object ReadBody(const Call& call, const Members& members);
void CheckMembers(const json::object& record, const Members& members, std::string_view where);

/// Refuses a product that is no edition.
void CheckProduct(std::string_view product);
