/*
 * The free functions through which the program reaches the transport; they pass their calls to the
 * one HovHttp2Impl in Running, which Initialize makes and Uninitialize drops. Without it, calls
 * that need it throw an ImplementationException. CurrentNetwork stands apart: it asks the system
 * which of the device's addresses a connection to the outside would use.
 */
#include "net/transport/HovHttp2.hpp"

#include "net/transport/HovHttp2Impl.hpp"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

namespace App::HovHttp2
{

namespace
{

std::unique_ptr<HovHttp2Impl> Running;

HovHttp2Impl& Impl()
{
    if (!Running)
        throw ImplementationException("[HovHttp2 Exception]not initialized");
    return *Running;
}

std::string Describe(Error cause, std::string_view occurredIn, std::string_view details)
{
    std::string text = "[HovHttp2 Exception]ErrorCause : ";
    text.append(NameOf(cause)).append(", ErrorOccurredFunc : ").append(occurredIn);
    return text.append(", NativeStackTrace : ").append(details);
}

} // namespace

CriticalErrorException::CriticalErrorException(Error cause, std::string_view occurredIn, std::string_view details)
    : HovHttp2Exception(Describe(cause, occurredIn, details)),
      Cause(cause)
{
}

std::string CurrentNetwork()
{
    // Both addresses are reserved for documentation; only the route to them matters. A device
    // without a route for IPv4 is asked again for IPv6.
    for (const char* outside : {"192.0.2.1", "2001:db8::1"})
    {
        const addrinfo wanted{.ai_flags = AI_NUMERICHOST, .ai_socktype = SOCK_DGRAM};
        addrinfo* to = nullptr;
        if (::getaddrinfo(outside, "9", &wanted, &to) != 0)
            continue;
        const int id = ::socket(to->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
        sockaddr_storage own{};
        socklen_t size = sizeof own;
        // Stays empty when a step below fails, even when there is no socket, since connect then
        // refuses the id; the next address gets its turn.
        char text[NI_MAXHOST] = "";
        // Connecting a datagram socket sends nothing; it only finds the way out.
        if (::connect(id, to->ai_addr, to->ai_addrlen) == 0
            && ::getsockname(id, reinterpret_cast<sockaddr*>(&own), &size) == 0)
            ::getnameinfo(reinterpret_cast<sockaddr*>(&own), size, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
        ::close(id);
        ::freeaddrinfo(to);
        if (text[0])
            return text;
    }
    return "";
}

void Initialize(const Options& options, InitializeParameter parameter)
{
    // A static, so that curl is set up once, however often the transport is made anew.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    (void)ready;
    // The old transport goes first, so that two never run side by side. If the constructor then
    // throws, Running stays empty.
    Running.reset();
    Running = std::make_unique<HovHttp2Impl>(options, std::move(parameter));
}

void Uninitialize() { Running.reset(); }

int CreateRequestGroup(const std::string& authority, HttpVersion version)
{
    return Impl().CreateRequestGroup(authority, version);
}
void SetOption(const Options& options, int groupId) { Impl().SetOption(groupId, options); }

void Send(Ref<Request> request) { Impl().EnqueueRequest(std::move(request)); }
void Abort(int groupId) { Impl().RequestAbort(groupId); }
void ResumeRequests(int groupId) { Impl().ResumeRequests(groupId); }

void Update() { Impl().Update(); }

HovHttp2Status GetGroupStatus(int groupId) { return Impl().Group(groupId).Status; }
// Also true in NetworkError and CriticalError, so a loop that waits for false has to watch for
// those as well.
bool IsConnecting(int groupId) { return GetGroupStatus(groupId) != HovHttp2Status::Idle; }
bool IsNetworkError(int groupId) { return GetGroupStatus(groupId) == HovHttp2Status::NetworkError; }
bool IsCriticalError() { return Impl().IsCriticalError(); }
Error GetErrorDetails(int groupId) { return Impl().Group(groupId).ErrorDetails; }
// The reference leads into the group: a later Update, abort or resume may change the text, and a
// new Initialize ends it.
const std::string& GetErrorMessage(int groupId) { return Impl().Group(groupId).ErrorMessage; }
int64_t GetReceivedSize(int groupId) { return Impl().Group(groupId).ReceivedSize; }

} // namespace App::HovHttp2
