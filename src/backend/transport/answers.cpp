#include "backend/transport/answers.h"
#include "engine/data/names.h"

LoginTypeResponse::AccountType LoginTypeResponse::LoginType() const {
    return EnumFromName<AccountType>(loginType).value_or(AccountType::User);
}
