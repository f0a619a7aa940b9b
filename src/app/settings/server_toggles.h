#pragma once
#include <boost/describe.hpp>

/// What the file server can switch off in a running app.
struct TxServerToggles {
    bool connectionCodeAndroid = true;  // devices can be connected by a code
};
BOOST_DESCRIBE_STRUCT(TxServerToggles, (), (connectionCodeAndroid))
inline TxServerToggles serverToggles;
