#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Server
{

// A small HTTP server for the local game server and for tests: requests in, answers out, and the files of a folder.
// HTTP/1.1 and HTTP/2 on one port of 127.0.0.1, on a thread of its own from the constructor to the destructor.
class HttpServer
{
public:
    struct Request
    {
        std::string Method;
        std::string Path; // decoded, without ".." and query: "/api/Quest/QuestEntry"
        std::string Query; // behind the "?"
        std::string Headers; // "name: value\n", names in lower case
        std::string Body; // up to 8 MB; more is refused
    };
    struct Answer
    {
        std::string Body;
        int Status = 200;
        std::string ContentType = "application/x-msgpack";
        std::string Location; // of a redirect
    };
    // Runs on the server's thread. None: the request is for a file.
    using Handler = std::function<std::optional<Answer>(const Request&)>;

    struct Setting
    {
        Handler OnRequest;
        std::string Folder; // its files are served; empty: none
        int Port = 0; // 0: any free one
        std::string KeyFile, CertificateFile; // both: https
        int OnlyTls = 0; // TLS1_3_VERSION: it speaks no other; 0: 1.2 and newer
        bool HasHttp2 = true; // else 1.1, also over https
    };
    explicit HttpServer(Setting setting); // throws when the port is taken or the key is of no use
    ~HttpServer();

    std::string Uri() const; // "http://127.0.0.1:40123/"
    int CountConnections() const; // all that were ever made

    // What can be switched on to see how a client bears it.
    struct Fault
    {
        enum class Kind
        {
            None,
            NoAnswer,
            SlowAnswer,
            BrokenBody, // one byte is wrong
            DroppedConnection, // after half of the body
            ClosedConnection // before the answer's first byte
        };
        Kind What = Kind::None;
        int Times = -1; // that many requests; -1: all
        std::string Path = "/"; // and what lies below
        double Seconds = 1; // of a slow answer
    };
    void SetFault(Fault fault); // in place of the one before; any thread

private:
    class Loop;
    std::unique_ptr<Loop> _loop;
};

} // namespace Server
