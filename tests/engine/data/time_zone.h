#pragma once
#include <cstdlib>
#include <ctime>

/// Lets the test run in a place of the world.
struct TimeZone {
    explicit TimeZone(const char* zone) { Set(zone); }
    ~TimeZone() { Set("UTC0"); }
    void Set(const char* zone) {
        setenv("TZ", zone, 1);
        tzset();
    }
};
constexpr auto berlin = "CET-1CEST,M3.5.0,M10.5.0/3";
