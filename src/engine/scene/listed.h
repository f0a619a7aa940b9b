#pragma once
#include <vector>

/// Keeps a list of all that derives from `T`, also of what stands outside of the scene:
///
///     class Animated : Listed<Animated> { … };      Listed<Animated>::all
template <class T> class Listed {
public:
    static inline std::vector<T*> all;

protected:
    Listed() { all.push_back(static_cast<T*>(this)); }
    Listed(const Listed&) : Listed() {}
    Listed& operator=(const Listed&) { return *this; }
    ~Listed() { std::erase(all, static_cast<T*>(this)); }
};
