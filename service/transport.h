#pragma once
#include "service.h"

struct Answer;
struct Call;

/// Listens on the loopback address: HTTPS for what the app asks, HTTP for pages and tests.
class Transport {
public:
    /// Port 0 takes a free one. The pages have the next. Throws when one of them is in use.
    Transport(const std::filesystem::path& folder, int port);
    ~Transport();

    int Port() const { return port; }
    int PagesPort() const { return pagesPort; }

    void Run(Service& service);  // for ever

private:
    struct Servers;
    std::unique_ptr<Servers> servers;
    int port = 0, pagesPort = 0;
};
