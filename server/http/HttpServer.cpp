/*
 * Serves HTTP on the loopback address with h2o, over TLS if a key file is set, and can spoil its
 * answers on demand. The constructor binds the port and then starts one thread, which runs the
 * event loop and handles the requests. A request goes first to the callback of the setting, then
 * to a file in the folder, and ends as 404 if neither has an answer. A fault that fits the path
 * decides whether the answer is sent whole, late, damaged or cut off. Other threads reach the loop
 * through a locked fault and atomic values; the destructor stops and joins the thread before it
 * takes h2o's objects apart.
 */
#include "server/http/HttpServer.hpp"

#include "base/Log.hpp"
#include "base/SafeFile.hpp"

#include <algorithm>
#include <arpa/inet.h>
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstring>
#include <h2o.h>
#include <h2o/http1.h>
#include <h2o/http2.h>
#include <list>
#include <mutex>
#include <set>
#include <stdexcept>
#include <sys/socket.h>
#include <thread>
#include <utility>

// h2o keeps spare buffers for each thread and never frees them.
extern "C" const char* __lsan_default_suppressions() { return "leak:libh2o-evloop"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

namespace Server
{

namespace
{

using Clock = std::chrono::steady_clock;
using Kind = HttpServer::Fault::Kind;

// 8 MiB, or 8388608 bytes; h2o turns down a larger request body by itself.
constexpr size_t MostBody = 8 << 20;

// Copies nothing: the view holds just as long as h2o keeps the bytes.
std::string_view View(const h2o_iovec_t& bytes) { return {bytes.base, bytes.len}; }

HttpServer::Request Read(const h2o_req_t& request)
{
    HttpServer::Request read;
    read.Method = View(request.method);
    read.Path = View(request.path_normalized);
    // query_at is the place of the question mark in the raw path, hence path and not
    // path_normalized. "/a?b=1" has 2 there and gives "b=1"; SIZE_MAX means that there is no
    // query.
    if (request.query_at != SIZE_MAX)
        read.Query = View(request.path).substr(request.query_at + 1);
    // The headers become one text with a line for each, so a repeated header keeps all its lines.
    for (size_t i = 0; i < request.headers.size; ++i)
    {
        const h2o_header_t& header = request.headers.entries[i];
        read.Headers.append(View(*header.name)).append(": ").append(View(header.value)).append("\n");
    }
    read.Body = View(request.entity);
    return read;
}

void Send(h2o_req_t* request, const HttpServer::Answer& answer)
{
    request->res.status = answer.Status;
    request->res.reason = answer.Status < 400 ? "OK" : "Error";
    request->res.content_length = answer.Body.size();
    const auto add = [request](const h2o_token_t* token, const char* name, const std::string& value)
    {
        // h2o's header list merely points to the value, and the answer may be gone before the
        // request is. The copy in the request's pool lasts long enough.
        const h2o_iovec_t kept = h2o_strdup(&request->pool, value.data(), value.size());
        h2o_add_header(&request->pool, &request->res.headers, token, name, kept.base, kept.len);
    };
    add(H2O_TOKEN_CONTENT_TYPE, "Content-Type", answer.ContentType);
    if (!answer.Location.empty())
        add(H2O_TOKEN_LOCATION, "Location", answer.Location);
    // h2o copies the body into the request's pool here, so the answer needn't outlive this call.
    h2o_send_inline(request, answer.Body.data(), answer.Body.size());
}

// Announces one byte more than the body has and sends half of it: for 10 bytes the client is
// promised 11 and gets 5. When h2o asks for the rest, the generator reports an error and the
// transfer breaks off.
void SendHalf(h2o_req_t* request, const HttpServer::Answer& answer)
{
    // h2o keeps a pointer to the generator after this function returns, so it must be static. It
    // holds no state of a request and can serve them all.
    static h2o_generator_t drop = {
        [](h2o_generator_t*, h2o_req_t* sent) { h2o_send(sent, nullptr, 0, H2O_SEND_STATE_ERROR); }, nullptr};
    request->res.status = answer.Status;
    request->res.reason = "OK";
    request->res.content_length = answer.Body.size() + 1; // an empty one breaks off too
    h2o_iovec_t half = h2o_strdup(&request->pool, answer.Body.data(), answer.Body.size() / 2);
    h2o_start_response(request, &drop);
    h2o_send(request, &half, 1, H2O_SEND_STATE_IN_PROGRESS);
}

} // namespace

// The event loop and all that lives on its thread.
class HttpServer::Loop
{
public:
    explicit Loop(Setting setting) : _setting(std::move(setting))
    {
        // Comes first because it can throw, and the destructor doesn't run for a half-built
        // object. At this point there is neither a thread nor anything of h2o's to undo.
        Listen();
        h2o_config_init(&_config);
        _config.max_request_entity_size = MostBody;
        h2o_hostconf_t* host = h2o_config_register_host(&_config, h2o_iovec_init(H2O_STRLIT("default")), 65535);
        auto* entry =
            reinterpret_cast<Entry*>(h2o_create_handler(h2o_config_register_path(host, "/", 0), sizeof(Entry)));
        entry->Base.on_req = [](h2o_handler_t* self, h2o_req_t* request)
        { return reinterpret_cast<Entry*>(self)->Server->OnRequest(request); };
        entry->Server = this;

        h2o_context_init(&_context, h2o_evloop_create(), &_config);
        _accept.ctx = &_context;
        _accept.hosts = _config.hosts;
        // Null without a key file, which makes h2o speak plain HTTP.
        _accept.ssl_ctx = _tls.get();
        // The listener is only watched for being ready; OnConnection does the accepting, so h2o
        // must not read from it.
        _listener = h2o_evloop_socket_create(_context.loop, _socket, H2O_SOCKET_FLAG_DONT_READ);
        _listener->data = this;
        h2o_socket_read_start(
            _listener, [](h2o_socket_t* listener, const char*) { static_cast<Loop*>(listener->data)->OnConnection(); });
        // Last, since from here on h2o's objects belong to the new thread.
        _thread = std::thread([this] { Run(); });
    }
    ~Loop()
    {
        // Must be set before the shutdown wakes the loop, or the loop could go back to waiting.
        _isEnding = true;
        ::shutdown(_socket, SHUT_RDWR); // wakes the loop
        _thread.join();
        // Kept aside because the loop is destroyed after the context that points to it.
        h2o_loop_t* loop = _context.loop;
        h2o_context_dispose(&_context);
        h2o_evloop_destroy(loop);
        h2o_config_dispose(&_config);
    }

    std::string Uri() const
    {
        return std::string(_tls ? "https" : "http") + "://127.0.0.1:" + std::to_string(_port) + "/";
    }
    // Counts the connections accepted since the start, not those open now; the number never falls.
    int CountConnections() const { return _connectionCount; }
    void SetFault(Fault fault)
    {
        // The caller's thread writes while the loop's thread may be in TakeFault. The new fault
        // replaces the old one together with its remaining times.
        const std::lock_guard guard(_lock);
        _fault = std::move(fault);
    }

private:
    struct Entry
    {
        // Must stay the first member: h2o knows the entry by this address, and on_req casts it
        // back to Entry.
        h2o_handler_t Base;
        Loop* Server;
    };
    struct Held // an answer that waits for its time
    {
        // Null once the answer is on its way but the request hasn't ended yet.
        h2o_req_t* Request;
        HttpServer::Answer Answer;
        Clock::time_point Due;
    };
    using HeldList = std::list<Held>;
    struct HeldPlace // lives as long as its request
    {
        HeldList* List;
        // Stays valid while other answers come and go, which is what a std::list grants.
        HeldList::iterator Place;
    };

    void Listen()
    {
        if (!_setting.KeyFile.empty())
        {
            _tls.reset(SSL_CTX_new(TLS_server_method()));
            // An OnlyTls of 0 allows TLS 1.2 and up, as a maximum of 0 sets no upper bound for
            // OpenSSL. Any other value becomes both bounds and so the one version spoken.
            SSL_CTX_set_min_proto_version(_tls.get(), _setting.OnlyTls ? _setting.OnlyTls : TLS1_2_VERSION);
            SSL_CTX_set_max_proto_version(_tls.get(), _setting.OnlyTls);
            if (SSL_CTX_use_PrivateKey_file(_tls.get(), _setting.KeyFile.c_str(), SSL_FILETYPE_PEM) != 1
                || SSL_CTX_use_certificate_chain_file(_tls.get(), _setting.CertificateFile.c_str()) != 1)
                throw std::runtime_error("no use of " + _setting.KeyFile + " and " + _setting.CertificateFile);
            // Without this the handshake offers no HTTP/2, and clients that negotiate stay with
            // HTTP/1.
            if (_setting.HasHttp2)
                h2o_ssl_register_alpn_protocols(_tls.get(), h2o_http2_alpn_protocols);
        }
        _socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const int on = 1;
        ::setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(uint16_t(_setting.Port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (::bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(_socket, 128) != 0
            || ::getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        {
            // Read before the close, which may overwrite errno.
            const std::string reason = std::strerror(errno);
            ::close(_socket);
            throw std::runtime_error("can't listen on port " + std::to_string(_setting.Port) + ": " + reason);
        }
        // getsockname has filled in the real port, so a setting of port 0 ends up with the one
        // that the system chose.
        _port = ntohs(address.sin_port);
    }

    void Run()
    {
        sigset_t brokenPipe; // a client that has gone must not end the process
        sigemptyset(&brokenPipe);
        sigaddset(&brokenPipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
        while (!_isEnding)
        {
            // Waits at most a second when idle. With answers held it wakes every 5 ms or sooner,
            // so a late answer goes out shortly after its time.
            h2o_evloop_run(_context.loop, _held.empty() ? 1000 : 5);
            SendHeld(Clock::now());
        }
        h2o_socket_close(_listener);
        // Shuts the sockets down without closing them: a close would call on_close, which erases
        // from the very set being walked.
        for (h2o_socket_t* connection : _connections)
            ::shutdown(h2o_socket_get_fd(connection), SHUT_RDWR);
        // By this time everything held is due, even answers meant never to come. A request left
        // open could keep its connection alive and the loop below running.
        SendHeld(Clock::time_point::max());
        while (!_connections.empty())
            h2o_evloop_run(_context.loop, 5);
    }

    void OnConnection()
    {
        h2o_socket_t* connection = h2o_evloop_socket_accept(_listener);
        if (!connection)
            return;
        ++_connectionCount;
        struct Open
        {
            Loop* Server;
            h2o_socket_t* Connection;
        };
        _connections.insert(connection);
        // Set before h2o_accept, which takes the connection over and may close it. The callback
        // frees Open and runs on the loop's thread, so the set needs no lock.
        connection->on_close.data = new Open{this, connection};
        connection->on_close.cb = [](void* data)
        {
            const std::unique_ptr<Open> open(static_cast<Open*>(data));
            open->Server->_connections.erase(open->Connection);
        };
        h2o_accept(&_accept, connection);
    }

    // Runs on the loop's thread, so a slow callback holds up all other connections.
    int OnRequest(h2o_req_t* request)
    {
        const Request read = Read(*request);
        // Taken before there is an answer, so the fault is used up even if the callback throws.
        const Fault fault = TakeFault(read.Path);
        std::optional<HttpServer::Answer> answer;
        try
        {
            if (_setting.OnRequest)
                answer = _setting.OnRequest(read);
        }
        catch (const std::exception& error)
        {
            Shared::Log::Error("server", read.Path, ": ", error.what());
            answer = HttpServer::Answer{.Body = error.what(), .Status = 500, .ContentType = "text/plain"};
        }
        if (!answer)
        {
            // Drops the leading slash: "/a/b.css" in the folder "www" becomes "www/a/b.css".
            const std::string inner = read.Path.substr(1), path = _setting.Folder + "/" + inner;
            const bool isInside = !_setting.Folder.empty() && Shared::IsInnerPath(inner);
            // Without a fault h2o sends the file itself, with the type from TypeOf. With one, the
            // file is read into memory below so that SendWith can hold or damage it, and it goes
            // out with the default type of Answer.
            if (isInside && fault.What == Kind::None)
                return h2o_file_send(request, 200, "OK", path.c_str(), TypeOf(path), 0);
            auto file = isInside ? Shared::ReadWholeFile(path) : std::nullopt;
            answer = file ? HttpServer::Answer{.Body = std::move(*file)}
                          : HttpServer::Answer{.Body = "not found", .Status = 404, .ContentType = "text/plain"};
        }
        SendWith(fault, request, std::move(*answer));
        return 0;
    }

    static h2o_iovec_t TypeOf(const std::string& path)
    {
        if (path.ends_with(".html"))
            return h2o_iovec_init(H2O_STRLIT("text/html; charset=utf-8"));
        return path.ends_with(".css") ? h2o_iovec_init(H2O_STRLIT("text/css"))
                                      : h2o_iovec_init(H2O_STRLIT("application/octet-stream"));
    }

    // Gives the fault to requests whose path starts with its Path, so an empty Path fits them all.
    // Times of 2 spoils the next two that fit, a negative number never runs out, and 0 means no
    // fault.
    Fault TakeFault(const std::string& path)
    {
        const std::lock_guard guard(_lock);
        if (_fault.Times == 0 || !path.starts_with(_fault.Path))
            return {};
        if (_fault.Times > 0)
            --_fault.Times;
        return _fault;
    }

    void SendWith(const Fault& fault, h2o_req_t* request, HttpServer::Answer answer)
    {
        switch (fault.What)
        {
        case Kind::None: return Send(request, answer);
        // A due time that no clock reaches; the request is let go when the server ends, or when
        // the client gives up.
        case Kind::NoAnswer: return Hold(request, std::move(answer), Clock::time_point::max());
        case Kind::SlowAnswer:
            return Hold(
                request, std::move(answer), Clock::now() + std::chrono::milliseconds(int64_t(fault.Seconds * 1000)));
        case Kind::BrokenBody:
            // Flips one bit in the middle. The length still fits, so a client notices only if it
            // checks the content.
            if (!answer.Body.empty())
                answer.Body[answer.Body.size() / 2] ^= 1;
            return Send(request, answer);
        case Kind::DroppedConnection: return SendHalf(request, answer);
        case Kind::ClosedConnection:
            ::shutdown(h2o_socket_get_fd(request->conn->callbacks->get_socket(request->conn)), SHUT_RDWR);
            // Nothing reaches the client any more, but h2o needs an answer to bring the request to
            // its end.
            return Send(request, answer);
        }
    }

    void Hold(h2o_req_t* request, HttpServer::Answer answer, Clock::time_point due)
    {
        const auto place = _held.insert(_held.end(), {request, std::move(answer), due});
        // Ties the list entry to the request's pool: however the request ends, by an answer or a
        // lost client, h2o calls this and the entry goes. Otherwise SendHeld could answer a
        // request that no longer exists.
        void* memory = h2o_mem_alloc_shared(&request->pool, sizeof(HeldPlace),
            [](void* data)
            {
                const auto* gone = static_cast<HeldPlace*>(data);
                gone->List->erase(gone->Place);
            });
        new (memory) HeldPlace{&_held, place};
    }
    void SendHeld(Clock::time_point now)
    {
        const auto isDue = [now](const Held& held) { return held.Request && held.Due <= now; };
        HeldList::iterator held;
        // Searches from the start each time, since sending can end the request and erase the entry
        // under the iterator. Request is cleared first so that an entry that lingers isn't sent
        // twice.
        while ((held = std::find_if(_held.begin(), _held.end(), isDue)) != _held.end())
            Send(std::exchange(held->Request, nullptr), held->Answer); // the end of a request takes it off the list
    }

    Setting _setting;
    int _port = 0;
    int _socket = -1;
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> _tls{nullptr, SSL_CTX_free};
    h2o_globalconf_t _config{};
    h2o_context_t _context{};
    h2o_accept_ctx_t _accept{};
    h2o_socket_t* _listener = nullptr;
    // Those still open; the thread doesn't end before this is empty.
    std::set<h2o_socket_t*> _connections;
    std::atomic<int> _connectionCount = 0;
    HeldList _held;

    // Guards _fault alone; _held and _connections are touched just by the loop's thread once it
    // runs.
    std::mutex _lock;
    Fault _fault;

    std::atomic<bool> _isEnding = false;
    std::thread _thread;
};

// Throws if the port can't be had or the key and certificate can't be used; otherwise the server
// already listens when this returns.
HttpServer::HttpServer(Setting setting) : _loop(std::make_unique<Loop>(std::move(setting))) {}
HttpServer::~HttpServer() = default;
std::string HttpServer::Uri() const { return _loop->Uri(); }
int HttpServer::CountConnections() const { return _loop->CountConnections(); }
void HttpServer::SetFault(Fault fault) { _loop->SetFault(std::move(fault)); }

} // namespace Server
