#pragma once
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/driver/Journey.hpp"

#include <mutex>
#include <random>

// A game server for one journey, which hears what reaches it.
class JourneyServer
{
public:
    // `builtIn`: tables, assets and what else comes with the program; `state`: where players are kept.
    JourneyServer(Journey& journey, const std::string& builtIn, const std::string& state);
    ~JourneyServer();

    std::string Uri() const { return _server.Uri(); }

private:
    using HttpServer = Server::HttpServer;

    HttpServer::Answer Run(const std::string& path, const std::string& body, const std::string& headers = {});
    bool SetServer(const std::string& fault);
    std::optional<HttpServer::Answer> Answer(const HttpServer::Request& request);
    void PrepareTrouble();

    Journey& _journey;
    std::mutex _lock;
    Shared::Span _offset; // of the server's clock
    int _trouble = 0; // of a hundred requests
    std::mt19937 _random{1};
    Server::GameServer _game;
    HttpServer _server;
};

// The whole app asks the server under that address from its start, and the journey can reach into it.
void JoinApp(Journey& journey, const std::string& server);
