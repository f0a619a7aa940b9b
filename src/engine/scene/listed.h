#pragma once
#include <vector>

/// Keeps a list of all that derives from `T`, also of what stands outside of the scene:
///
///     class Animated : public Listed<Animated> { … };
///     for (size_t i = 0, count = Animated::Count(); i < count; i++) Animated::At(i)…;      new ones come at the end
template <class T> class Listed {
public:
    static size_t Count() { return all.size(); }
    static T& At(size_t index) { return static_cast<T&>(*all[index]); }

protected:
    Listed() { all.push_back(this); }
    Listed(const Listed&) : Listed() {}
    Listed& operator=(const Listed&) { return *this; }
    ~Listed() { std::erase(all, this); }

private:
    static inline std::vector<Listed*> all;
};
