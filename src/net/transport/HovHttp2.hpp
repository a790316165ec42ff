#pragma once
#include "base/Enum.hpp"
#include "net/transport/HovHttp2Request.hpp"

#include <functional>
#include <stdexcept>

// The HTTP transport. Requests go out in groups of one host and one HTTP version each, on a thread of their own; what
// has become of them is told by Update(). All of this belongs to the main thread.
namespace App::HovHttp2
{

enum class HttpVersion : int32_t
{
    HttpVersion10 = 1,
    HttpVersion11 = 2,
    HttpVersion20 = 3 // over https; 1.1 otherwise
};

enum class SecurityVersion : int32_t
{
    SecurityVersionTls12 = 6,
    SecurityVersionTls13 = 7
};

enum class HovHttp2Status : int32_t
{
    Idle = 0,
    Working = 1,
    NetworkError = 2, // its requests wait for ResumeRequests or Abort
    CriticalError = 3 // no transport any more, until it is initialized again
};

// Why a group has no connection, or why there is no transport any more.
enum class Error : int32_t
{
    InternalError = -997,
    FileIOCritical = -995,
    BadFormatCacert = -990,
    VerifyCacert = -989,
    PpkIsNotmatch = -988,
    ConnectionTimeout = -499,
    ResolveProxy = -497,
    ResolveHost = -496,
    CouldntConnect = -492,
    ConnectionEstablishTimeout = -98,
    SslConnect = -94,
    None = 0
};

struct HovHttp2Exception : std::runtime_error
{
    using std::runtime_error::runtime_error;
};
struct ImplementationException final : HovHttp2Exception // the transport is used in a wrong way
{
    using HovHttp2Exception::HovHttp2Exception;
};
struct CriticalErrorException final : HovHttp2Exception
{
    CriticalErrorException(Error cause, std::string_view occurredIn, std::string_view details);
    Error Cause;
};

// Of one group. Time-outs in seconds.
struct Options
{
    int ConnectionEstablishmentTimeout = 60;
    int RequestTimeout = 60; // of a whole request; a file may take as long as bytes arrive
    int ConnectionTimeout = 20; // without a byte
    int RetryCount = 2; // by itself: never what may have reached the server and could count twice there
    SecurityVersion MinSecurityVersion = SecurityVersion::SecurityVersionTls12;
    SecurityVersion MaxSecurityVersion = SecurityVersion::SecurityVersionTls13;
    std::string CaFile; // trusted in place of the system's authorities
    std::string PinnedPubkeySha; // SHA-256 of the server's public key, in base 64
    std::string ProxyUri;
    std::string NoProxyUri; // hosts that are reached without it
};

std::string CurrentNetwork(); // the device's address in it; empty: none

struct InitializeParameter
{
    int MaxConnection = 3; // of one group
    int MaxStream = 384; // of one connection
    int MaxGroupCount = 8;
    HttpVersion DefaultHttpVersion = HttpVersion::HttpVersion20; // of group 0
    std::string DownloadTemporaryPath; // empty: the system's temporary folder
    std::function<std::string()> Reachability = CurrentNetwork; // another answer: all connections are made anew
};

void Initialize(const Options& options, InitializeParameter parameter = {}); // anew when it runs; group 0 is there then
void Uninitialize(); // waits for the thread

int CreateRequestGroup(const std::string& authority, HttpVersion version); // "127.0.0.1:8080", for the log
void SetOption(const Options& options, int groupId);

void Send(Ref<Request> request); // a GetRequest, a GetFileRequest or a PostRequest
void Abort(int groupId); // ends the group's requests at once
void ResumeRequests(int groupId); // sends those of a group in network error again, from the beginning

// Throws a CriticalErrorException, once, when the transport has come to its end. From then on every request fails.
void Update();

HovHttp2Status GetGroupStatus(int groupId);
bool IsConnecting(int groupId); // not idle
bool IsNetworkError(int groupId);
bool IsCriticalError();
Error GetErrorDetails(int groupId);
const std::string& GetErrorMessage(int groupId);
int64_t GetReceivedSize(int groupId); // bytes of all its answers; those that have to come again are taken back

} // namespace App::HovHttp2

ENUM_MEMBERS(App::HovHttp2::Error, {"InternalError", -997}, {"FileIOCritical", -995}, {"BadFormatCacert", -990},
    {"VerifyCacert", -989}, {"PpkIsNotmatch", -988}, {"ConnectionTimeout", -499}, {"ResolveProxy", -497},
    {"ResolveHost", -496}, {"CouldntConnect", -492}, {"ConnectionEstablishTimeout", -98}, {"SslConnect", -94},
    {"None", 0});
