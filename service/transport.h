#pragma once
#include "service.h"

struct Answer;
struct Call;

/// Listens on the loopback address: HTTPS for what the app asks, HTTP for pages and tests.
class Transport {
public:
    /// With port 0 both take free ports; else the pages take the next one. Throws when a port is in use.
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
