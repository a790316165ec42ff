/*
 * Runs the HovHttp2 client against an HttpServer inside the test and checks what its requests,
 * groups and errors show from outside. A test calls Start, makes requests with Make, Get or Post,
 * and calls Update through RunUntil or Finish until they are done. The server counts in _served
 * what reaches it, which tells how often something was really sent, and SetFault spoils chosen
 * answers. A network error belongs to a group, not to a request: the requests wait until
 * ResumeRequests or Abort decides about them.
 */
#include "net/transport/HovHttp2.hpp"

#include "base/SafeFile.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/Certificate.hpp"
#include "tests/KeptPort.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <atomic>
#include <filesystem>
#include <openssl/ssl.h>
#include <unistd.h>

using namespace App;
using namespace App::HovHttp2;
using Server::HttpServer;
using Kind = HttpServer::Fault::Kind;

namespace
{

class HovHttp2Test : public testing::Test
{
public:
    // This runs before the members go, so the client has stopped when the server and the folder
    // disappear.
    ~HovHttp2Test() override { Uninitialize(); }

    // "/echo" answers with the mark in the headers and the body, "/299" and the like with that code, all else is a
    // file. "/302?/echo" leads there, "/302?again" to itself.
    std::optional<HttpServer::Answer> Answer(const HttpServer::Request& request)
    {
        // Counted before the path is looked at, so redirects, files and answers that a fault then
        // spoils are in the number too.
        ++_served;
        if (request.Path == "/echo")
            return HttpServer::Answer{
                .Body = (request.Headers.find("x-mark: yes\n") != std::string::npos ? "marked " : "") + request.Body};
        // atoi gives 0 for a path such as "/new", which leads on to the files. For "/302?/echo" it
        // gives 302, and the query becomes the Location.
        if (const int code = std::atoi(request.Path.c_str() + 1))
            return HttpServer::Answer{
                .Body = "body", .Status = code, .Location = request.Query == "again" ? "/302?again" : request.Query};
        return std::nullopt;
    }

    // Some tests call this again to begin with other options or after changing the server.
    void Start(const Options& options = {}, InitializeParameter parameter = {})
    {
        if (parameter.DownloadTemporaryPath.empty())
            parameter.DownloadTemporaryPath = _folder;
        Initialize(options, parameter);
    }

    // Of a server with a certificate, which only those trust who are told its file.
    HttpServer::Setting Secure() const
    {
        HttpServer::Setting setting = _setting;
        setting.KeyFile = _folder + "/key";
        setting.CertificateFile = _certificate;
        // The key and certificate are made once per test, so servers made later still fit the
        // CaFile that the client was given.
        if (!std::filesystem::exists(_certificate))
            MakeCertificate(setting.KeyFile, _certificate);
        return setting;
    }

    template <class T>
    Ref<T> Make(const std::string& path)
    {
        const auto request = MakeRef<T>();
        // The address is taken now: _server must exist, and a request made earlier finds a later
        // server only on the same port.
        request->Uri = _server->Uri() + path;
        return request;
    }
    Ref<GetRequest> Get(const std::string& path)
    {
        const auto request = Make<GetRequest>(path);
        Send(request);
        return request;
    }
    Ref<PostRequest> Post(const std::string& path, std::string body)
    {
        const auto request = Make<PostRequest>(path);
        request->Data = std::move(body);
        Send(request);
        return request;
    }

    // Gives up after 20,000 rounds of at least a millisecond each. ASSERT_LT leaves only this
    // function, so the caller goes on after a failure and its own checks still run.
    template <class Condition>
    static void RunUntil(Condition condition)
    {
        for (int i = 0; !condition(); ++i)
        {
            ASSERT_LT(i, 20'000) << "nothing came of it";
            Update();
            usleep(1000);
        }
    }
    // Not for a request whose group stops with a network error: that one isn't done and would wait
    // here until the limit.
    static RequestStatus Finish(const Ref<Request>& request)
    {
        RunUntil([&] { return request->IsDone(); });
        return request->Status;
    }

    // The order matters: the members below use those above them, and the server, made last, is the
    // first to go, while the counter and folder that its answers need still exist.
    const OwnFolder _folder;
    const std::string _certificate = _folder + "/certificate";
    std::atomic<int> _served = 0;
    const HttpServer::Setting _setting = {
        .OnRequest = [this](const HttpServer::Request& request) { return Answer(request); }, .Folder = _folder};
    std::unique_ptr<HttpServer> _server = std::make_unique<HttpServer>(_setting);
};

} // namespace

TEST_F(HovHttp2Test, BringsWhatCameBack)
{
    Start();
    struct Case
    {
        const char* Path;
        uint32_t Code;
        const char *Data, *Error;
    };
    // Codes from 200 to 299 are a success and bring the body. For 300 and 404 the server sends
    // "body" too, but Data stays empty and only the code and message tell what happened.
    for (const auto& [path, code, data, error] : {Case{"echo", 200, "", ""}, {"299", 299, "body", ""},
             {"302?/echo", 200, "", ""}, {"300", 300, "", "[HovHttp2 Error]HTTP Error:ResponseCode=300"},
             {"404", 404, "", "[HovHttp2 Error]HTTP Error:ResponseCode=404"}})
    {
        const auto request = Get(path);
        // The group is Working from Send on, before the first Update.
        EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Working);
        EXPECT_EQ(Finish(request), *error ? RequestStatus::Ng : RequestStatus::Ok) << path;
        EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Idle);
        EXPECT_EQ(request->ResponseParameter.ResponseCode, code) << path;
        EXPECT_EQ(request->ResponseParameter.Data, data) << path;
        EXPECT_EQ(request->ResponseParameter.ErrorMessage, error) << path;
    }

    const auto post = Make<PostRequest>("echo");
    post->Data = std::string(3'000'000, 'x');
    post->Headers = {"X-Mark: yes", "Content-Type: application/x-msgpack"};
    const int64_t before = GetReceivedSize(0);
    Send(post);
    EXPECT_EQ(Finish(post), RequestStatus::Ok);
    EXPECT_TRUE(post->ResponseParameter.Data == "marked " + post->Data);
    // The size counts bodies without headers: 3,000,000 bytes and the 7 of "marked ".
    EXPECT_EQ(GetReceivedSize(0) - before, 3'000'007);
    EXPECT_TRUE(post->ResponseParameter.RawHeader.starts_with("HTTP/1.1 200 "));
    EXPECT_NE(post->ResponseParameter.RawHeader.find("\r\nContent-Type: application/x-msgpack\r\n"), std::string::npos);
    EXPECT_EQ(Finish(Post("302?/echo", "x")), RequestStatus::Ng) << "a post is never sent elsewhere";
}

TEST_F(HovHttp2Test, RepeatsOnlyWhatCanDoNoHarm)
{
    Start();
    // A get is sent up to three times. Two lost connections still end well with _served at 3,
    // while a third one uses up the last try.
    _server->SetFault({.What = Kind::DroppedConnection, .Times = 2});
    EXPECT_EQ(Finish(Get("echo")), RequestStatus::Ok);
    EXPECT_EQ(_served, 3);
    _server->SetFault({.What = Kind::DroppedConnection, .Times = 3});
    const int64_t before = GetReceivedSize(0);
    const auto cut = Get("299");
    EXPECT_EQ(Finish(cut), RequestStatus::Ng);
    EXPECT_EQ(cut->ResponseParameter.ResponseCode, 0u) << "half an answer is none";
    EXPECT_EQ(GetReceivedSize(0), before);

    _served = 0;
    _server->SetFault({.What = Kind::DroppedConnection, .Times = 1});
    // The server had the post before the connection broke and may have acted on it, so sending it
    // again could buy twice.
    EXPECT_EQ(Finish(Post("echo", "buy")), RequestStatus::Ng);
    EXPECT_EQ(_served, 1);
}

TEST_F(HovHttp2Test, APostGoesOutOnceAlsoWhenAnOldConnectionDies)
{
    for (const HttpServer::Setting& setting : {_setting, Secure()})
    {
        _server = std::make_unique<HttpServer>(setting);
        Start({.CaFile = _certificate});
        for (const char* body : {"buy", ""})
        {
            // This leaves an open connection behind for the post to take. The fault then closes
            // it, and even so the post must reach the server only once.
            EXPECT_EQ(Finish(Get("echo")), RequestStatus::Ok);
            _served = 0;
            _server->SetFault({.What = Kind::ClosedConnection, .Times = 1});
            EXPECT_EQ(Finish(Post("echo", body)), RequestStatus::Ng);
            EXPECT_EQ(_served, 1) << _server->Uri() << " " << body;
        }
    }
}

TEST_F(HovHttp2Test, WithoutAConnectionAllWaitsUntilSomebodyDecides)
{
    Start();
    // Keeps the number free for this test, so that the server can go and come back at the address
    // the two requests already hold.
    const KeptPort port;
    HttpServer::Setting setting = _setting;
    setting.Port = port.Number;
    _server = std::make_unique<HttpServer>(setting);
    const auto get = Make<GetRequest>("echo");
    const auto post = Make<PostRequest>("299");
    _server.reset();

    Send(get);
    Send(post);
    // Nobody listens, so the group stops with both requests unfinished. That includes the post,
    // which may go out after all since it has never reached a server.
    RunUntil([] { return IsNetworkError(0); });
    EXPECT_EQ(GetErrorDetails(0), Error::CouldntConnect);
    EXPECT_NE(GetErrorMessage(0), "");
    EXPECT_FALSE(get->IsDone() || post->IsDone());

    _server = std::make_unique<HttpServer>(setting);
    // The error is gone and the group Working at once, without an Update in between.
    ResumeRequests(0);
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Working);
    EXPECT_EQ(GetErrorDetails(0), Error::None);
    EXPECT_EQ(Finish(get), RequestStatus::Ok);
    EXPECT_EQ(Finish(post), RequestStatus::Ok);

    _server.reset();
    // A finished request may be sent again. Abort then ends it as Ng and leaves the group Idle,
    // also at once.
    Send(post);
    RunUntil([] { return IsNetworkError(0); });
    Abort(0);
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Idle);
    EXPECT_EQ(post->Status, RequestStatus::Ng);
}

TEST_F(HovHttp2Test, ASilentConnectionStopsItsGroupOnly)
{
    Start({.ConnectionTimeout = 1});
    Abort(0); // of nothing
    const int other = CreateRequestGroup("other", HttpVersion::HttpVersion11);
    _server->SetFault({.What = Kind::NoAnswer, .Times = 1});
    const auto first = Post("echo", "a");
    // The post must be with the server before the second request goes out, or that one could get
    // the NoAnswer meant for the first.
    RunUntil([this] { return _served == 1; });
    const auto second = Make<GetRequest>("299");
    second->RequestGroupId = other;
    Send(second);
    EXPECT_EQ(Finish(second), RequestStatus::Ok);
    RunUntil([] { return IsNetworkError(0); });
    EXPECT_EQ(GetErrorDetails(0), Error::ConnectionTimeout);
    EXPECT_EQ(GetGroupStatus(other), HovHttp2Status::Idle);
    // The client repeats no post by itself, but here the caller decides: the same post goes out a
    // second time and is answered.
    ResumeRequests(0);
    EXPECT_EQ(Finish(first), RequestStatus::Ok);
}

TEST_F(HovHttp2Test, ARequestThatTakesTooLongFailsAlone)
{
    // Unlike ConnectionTimeout, this one ends the request itself as Ng. The group turns Idle and
    // needs no ResumeRequests.
    Start({.RequestTimeout = 1});
    _server->SetFault({.What = Kind::NoAnswer, .Times = 1});
    EXPECT_EQ(Finish(Post("echo", "a")), RequestStatus::Ng);
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Idle);
}

TEST_F(HovHttp2Test, NothingAbortedCompletes)
{
    Start();
    _server->SetFault({.What = Kind::NoAnswer, .Path = "/299"});
    const auto answered = Get("echo"), waiting = Get("299");
    // The requests go out without Update, which isn't called here. So whatever answer has come for
    // "echo" has not been handed over yet, and Abort must still turn that request into Ng.
    while (_served < 2)
        usleep(1000);
    Abort(0);
    EXPECT_FALSE(IsConnecting(0));
    // Updates run again for this one, which would also bring out a late answer to the two aborted
    // requests.
    const auto later = Get("echo");
    EXPECT_EQ(Finish(later), RequestStatus::Ok);
    EXPECT_EQ(answered->Status, RequestStatus::Ng);
    EXPECT_EQ(waiting->Status, RequestStatus::Ng);
    EXPECT_FALSE(IsConnecting(0));
}

TEST_F(HovHttp2Test, BeginsAnewInAnotherNetwork)
{
    std::string network = "home";
    // The client asks this function for the name of its network; an empty name means that there is
    // none.
    Start({}, {.Reachability = [&] { return network; }});
    const auto moveTo = [&](const char* other)
    {
        network = other;
        for (int i = 0; i < 30; ++i)
            Update();
    };
    // Both first tries stay without an answer. The move makes the client send both again by
    // itself, the post too, so _served ends at 2 + 2 = 4.
    _server->SetFault({.What = Kind::NoAnswer, .Times = 2});
    const auto get = Get("echo");
    const auto post = Post("299", "buy");
    RunUntil([this] { return _served == 2; });
    moveTo("");
    moveTo("street");
    EXPECT_EQ(Finish(get), RequestStatus::Ok);
    EXPECT_EQ(Finish(post), RequestStatus::Ok);
    EXPECT_EQ(_served, 4);

    // The connection from "street" is idle and could serve the next request, but after the move a
    // new one is opened, so the count grows by one.
    const int connections = _server->CountConnections();
    moveTo("home");
    EXPECT_EQ(Finish(Get("echo")), RequestStatus::Ok);
    EXPECT_EQ(_server->CountConnections(), connections + 1) << "an idle one is of no use there either";
}

TEST_F(HovHttp2Test, ReplacesAFileOnlyByTheRightOne)
{
    Start();
    ASSERT_TRUE(Shared::WriteFileSafely(_folder + "/new", "abc"));
    ASSERT_TRUE(Shared::WriteFileSafely(_folder + "/empty", ""));
    constexpr auto None = HashAlgorithmType::None, MD5 = HashAlgorithmType::MD5, CRC32 = HashAlgorithmType::CRC32;
    struct Case
    {
        const char* Path;
        HashAlgorithmType Algorithm;
        const char *Hash, *Content;
    };
    // "old" as content also means that the request must fail. With None the hash isn't looked at;
    // a wrong or empty hash or an unknown algorithm leaves the target as it was.
    for (const auto& [path, algorithm, hash, content] : {Case{"new", None, "", "abc"}, {"empty", None, "", ""},
             {"missing", None, "", "old"}, {"new", MD5, "900150983cd24fb0d6963f7d28e17f72", "abc"},
             {"new", CRC32, "352441C2", "abc"}, {"empty", CRC32, "00000000", ""}, {"new", CRC32, "352441C3", "old"},
             {"new", MD5, "", "old"}, {"new", HashAlgorithmType(100), "", "old"}})
    {
        const std::string target = _folder + "/deep/er/target";
        ASSERT_TRUE(Shared::WriteFileSafely(target, "old"));
        std::filesystem::remove_all(_folder + "/zirnhttp2tmp"); // whoever tidies up a device may do so at any time
        const auto request = Make<GetFileRequest>(path);
        // Backslashes separate folders as well: the content is read back below from the path with
        // slashes.
        request->SavePath = _folder + "\\deep\\er\\target";
        request->HashAlgorithm = algorithm;
        request->ExpectHash = hash;
        Send(request);
        EXPECT_EQ(Finish(request), std::string("old") == content ? RequestStatus::Ng : RequestStatus::Ok);
        EXPECT_EQ(Shared::ReadWholeFile(target), content) << path << " " << hash;
    }
    // Neither the downloads that worked nor those that were refused leave anything behind in the
    // temporary folder.
    EXPECT_TRUE(std::filesystem::is_empty(_folder + "/zirnhttp2tmp"));

    const auto request = Make<GetFileRequest>("new");
    // A name without a folder ends up in the temporary folder, not in the working directory.
    request->SavePath = "bare";
    Send(request);
    EXPECT_EQ(Finish(request), RequestStatus::Ok);
    EXPECT_EQ(Shared::ReadWholeFile(_folder + "/zirnhttp2tmp/bare"), "abc");
    // "new" is a file, so no folder can be made in its place and the download has nowhere to go.
    request->SavePath = _folder + "/new/below a file";
    Send(request);
    EXPECT_EQ(Finish(request), RequestStatus::Ng);
}

TEST_F(HovHttp2Test, EndsOnceAndForAllWithoutAPlaceForFiles)
{
    ASSERT_TRUE(Shared::WriteFileSafely(_folder + "/file", "none that holds others"));
    Start({}, {.DownloadTemporaryPath = _folder + "/file"});
    const auto request = Get("echo");
    // The condition never holds, so only the exception from Update ends this before the limit.
    EXPECT_THROW(RunUntil([] { return false; }), CriticalErrorException);
    EXPECT_EQ(request->Status, RequestStatus::Ng);
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::CriticalError);
    EXPECT_EQ(GetErrorDetails(0), Error::FileIOCritical);
    EXPECT_TRUE(GetErrorMessage(0).starts_with("[HovHttp2 Exception]ErrorCause : FileIOCritical, ErrorOccurredFunc : "
                                               "HovHttp2.Initialize, NativeStackTrace : "));
    EXPECT_EQ(Get("echo")->Status, RequestStatus::Ng) << "at once";
    // Neither call brings the client back, and this Update throws no more: the exception comes
    // once, the state stays.
    Abort(0);
    Update();
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::CriticalError);
}

// A temporary folder that can't be made is no critical error, unlike a path where a file stands.
// Requests that save nothing still work.
TEST_F(HovHttp2Test, TalksWhileThereIsNoRoomForFiles)
{
    Start({}, {.DownloadTemporaryPath = "/proc/none"}); // where nobody can make a folder
    EXPECT_EQ(Finish(Get("echo")), RequestStatus::Ok);
}

TEST_F(HovHttp2Test, HasSoManyGroups)
{
    EXPECT_THROW(Start({}, {.MaxGroupCount = 0}), ImplementationException);
    EXPECT_THROW(Get("echo"), ImplementationException);
    // Group 0 exists from the start and takes one of the two places, so "a" becomes 1 and "b"
    // finds no room.
    Start({}, {.MaxGroupCount = 2});
    EXPECT_EQ(CreateRequestGroup("a", HttpVersion::HttpVersion11), 1);
    EXPECT_THROW(CreateRequestGroup("b", HttpVersion::HttpVersion11), ImplementationException);
}

TEST_F(HovHttp2Test, TrustsOnlyWhomItShould)
{
    _server = std::make_unique<HttpServer>(Secure());
    struct Case
    {
        Options Given;
        Error Fault;
    };
    Start();
    const auto request = Get("echo");
    for (const auto& [options, fault] : {Case{{}, Error::VerifyCacert},
             {{.CaFile = _certificate, .PinnedPubkeySha = "47DEQpj8HBSa+/TImW+5JCeuQeRkm5NMpJWZG3hSuFU="},
                 Error::PpkIsNotmatch}})
    {
        // The same request waits through each refusal. ResumeRequests clears the error before it,
        // so RunUntil sees the one that the new options cause: first a certificate nobody vouches
        // for, then a pin of another key.
        SetOption(options, 0);
        ResumeRequests(0);
        RunUntil([] { return IsNetworkError(0); });
        EXPECT_EQ(GetErrorDetails(0), fault);
    }
    // Trust is settled before anything is sent, so the server has seen no request yet.
    EXPECT_EQ(_served, 0);
    SetOption({.CaFile = _certificate, .PinnedPubkeySha = PinOf(_folder + "/key")}, 0);
    ResumeRequests(0);
    EXPECT_EQ(Finish(request), RequestStatus::Ok);
}

TEST_F(HovHttp2Test, SpeaksNoOtherTlsThanItMay)
{
    constexpr auto Tls12 = SecurityVersion::SecurityVersionTls12, Tls13 = SecurityVersion::SecurityVersionTls13;
    struct Case
    {
        int Server;
        SecurityVersion Least, Most;
        bool IsMet;
    };
    // The server speaks one version only, and the client accepts those from Least to Most. They
    // meet when that one lies between: 1.2 does in 1.2 to 1.3, but not in 1.3 to 1.3.
    for (const auto& [server, least, most, isMet] : {Case{TLS1_2_VERSION, Tls12, Tls13, true},
             {TLS1_2_VERSION, Tls13, Tls13, false}, {TLS1_3_VERSION, Tls12, Tls12, false}})
    {
        HttpServer::Setting setting = Secure();
        setting.OnlyTls = server;
        _server = std::make_unique<HttpServer>(setting);
        Start({.MinSecurityVersion = least, .MaxSecurityVersion = most, .CaFile = _certificate});
        const auto request = Get("echo");
        // Without a common version the request never gets done, so this waits for the group to
        // leave Working, be it as Idle or with an error.
        RunUntil([] { return GetGroupStatus(0) != HovHttp2Status::Working; });
        EXPECT_EQ(request->IsDone(), isMet) << server;
        EXPECT_EQ(GetErrorDetails(0), isMet ? Error::None : Error::SslConnect) << server;
    }
}

TEST_F(HovHttp2Test, SharesAFewConnections)
{
    HttpServer::Setting old = Secure();
    old.HasHttp2 = false;
    struct Case
    {
        HttpServer::Setting Server;
        int Most;
        const char* Version;
    };
    // Over HTTP/2 all 300 requests share a single connection. Without it, with or without a
    // certificate, up to three are opened and the rest take turns.
    for (const auto& [setting, most, version] :
        {Case{Secure(), 1, "HTTP/2 200"}, {old, 3, "HTTP/1.1 200"}, {_setting, 3, "HTTP/1.1 200"}})
    {
        _server = std::make_unique<HttpServer>(setting);
        Start({.CaFile = _certificate});
        std::vector<Ref<GetRequest>> many;
        for (int i = 0; i < 300; ++i)
            many.push_back(Get("echo"));
        RunUntil([] { return !IsConnecting(0); });
        for (const auto& one : many)
            ASSERT_TRUE(one->ResponseParameter.RawHeader.starts_with(version));
        EXPECT_LE(_server->CountConnections(), most) << _server->Uri() << " " << version;
    }
}

TEST_F(HovHttp2Test, IsNotLedAnywhere)
{
    // It answers through the same function as _server, so _served counts the visits to both.
    const HttpServer secure(Secure());
    Start({.CaFile = _certificate});
    const auto request = Get("302?" + secure.Uri() + "echo");
    EXPECT_EQ(Finish(request), RequestStatus::Ok);
    EXPECT_EQ(request->ResponseParameter.FinalUri, secure.Uri() + "echo");

    _served = 0;
    request->Uri = secure.Uri() + "302?" + _server->Uri() + "echo";
    Send(request);
    EXPECT_EQ(Finish(request), RequestStatus::Ng) << "from a safe place to one that isn't";
    // Only the redirect itself was asked for; the plain address it names never got a request.
    EXPECT_EQ(_served, 1);
    EXPECT_EQ(Finish(Get("302?again")), RequestStatus::Ng) << "in circles";
    // The request and five redirects followed make six, then the client gives up.
    EXPECT_EQ(_served, 1 + 6);
}

TEST_F(HovHttp2Test, GoesThroughAProxyWhereOneIsNeeded)
{
    Start({.ProxyUri = _server->Uri()});
    const auto request = MakeRef<GetRequest>();
    // No such host exists, so the request can reach the server only as the proxy. What it answers
    // doesn't matter here, only that it was asked.
    request->Uri = "http://game.invalid/echo";
    Send(request);
    Finish(request);
    EXPECT_EQ(_served, 1);

    const KeptPort nobody;
    SetOption({.ProxyUri = "http://127.0.0.1:" + std::to_string(nobody.Number), .NoProxyUri = "127.0.0.1"}, 0);
    EXPECT_EQ(Finish(Get("echo")), RequestStatus::Ok);
}
