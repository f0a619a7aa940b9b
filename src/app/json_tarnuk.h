#pragma once
#include "engine/data/json.h"

/// Reads what the backend and this app have written: answers, and JSON texts inside records.
struct JsonTarnuk {
    /// The record of a text whose member names may be in snake_case. A text that can't be read gives none, or a new
    /// record if `initializeByDefault` is set.
    template <class T> static std::optional<T> FromJson(std::string_view json, bool initializeByDefault = false) {
        std::optional<T> record;
        try {
            record = ::FromJson<T>(CamelCaseMemberNames(json));
        } catch (const JsonError&) {}
        if (!record && initializeByDefault) record.emplace();
        return record;
    }
};
