#include "net/transport/HovHttp2.hpp"

#include "base/SafeFile.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/Main.hpp"

#include <atomic>
#include <filesystem>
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
    ~HovHttp2Test() override
    {
        Uninitialize();
        std::filesystem::remove_all(_folder);
    }

    // "/echo" answers with the mark in the headers and the body, "/302" and the like with that code, all else is a
    // file.
    std::optional<HttpServer::Answer> Answer(const HttpServer::Request& request)
    {
        ++_served;
        if (request.Path == "/echo")
            return HttpServer::Answer{
                .Body = (request.Headers.find("x-mark: yes\n") != std::string::npos ? "marked " : "") + request.Body};
        if (const int code = std::atoi(request.Path.c_str() + 1))
            return HttpServer::Answer{.Body = "body", .Status = code, .Location = code == 302 ? "/echo" : ""};
        return std::nullopt;
    }

    void Start(const Options& options = {}, InitializeParameter parameter = {})
    {
        if (parameter.DownloadTemporaryPath.empty())
            parameter.DownloadTemporaryPath = _folder;
        Initialize(options, parameter);
        Listen(0);
    }
    void Listen(int group)
    {
        const auto tells = [this](const char* what)
        {
            return [this, what](const std::vector<Ref<Request>>& requests)
            {
                for (const auto& request : requests)
                    Tell(what, *request);
            };
        };
        SetFailedCallback(tells("failed"), group);
        SetAbortCallback(tells("aborted"), group);
    }
    void Tell(const char* what, const Request& request)
    {
        _told.append(what).append(request.Uri, request.Uri.rfind('/')).append("\n");
    }

    template <class T>
    Ref<T> Make(const std::string& path)
    {
        const auto request = MakeRef<T>();
        request->Uri = _server->Uri() + path;
        request->CompleteCallbackHandler = [this](const Request& done) { Tell("done", done); };
        return request;
    }
    Ref<GetRequest> Get(const std::string& path)
    {
        const auto request = Make<GetRequest>(path);
        HovHttp2::Get(request);
        return request;
    }
    Ref<PostRequest> Post(const std::string& path, std::string body)
    {
        const auto request = Make<PostRequest>(path);
        request->Data = std::move(body);
        HovHttp2::Post(request);
        return request;
    }

    template <class Condition>
    void RunUntil(Condition condition)
    {
        for (int i = 0; !condition(); ++i)
        {
            ASSERT_LT(i, 20'000) << "nothing came of it; told: " << _told;
            Update();
            usleep(1000);
        }
    }
    void RunUntilTold(const std::string& what)
    {
        RunUntil([&] { return _told.size() >= what.size(); });
        EXPECT_EQ(_told, what);
        _told.clear();
    }

    const std::string _folder = testing::TempDir() + "hovra-transport" + std::to_string(getpid());
    std::atomic<int> _served = 0;
    const HttpServer::Setting _setting = {
        .OnRequest = [this](const HttpServer::Request& request) { return Answer(request); }, .Folder = _folder};
    std::unique_ptr<HttpServer> _server = std::make_unique<HttpServer>(_setting);
    std::string _told; // "done/echo\n"
};

} // namespace

TEST_F(HovHttp2Test, DeliversWhatCameBack)
{
    Start();
    struct Case
    {
        const char *Path, *Told, *Data;
        uint32_t Code;
        const char* Error;
    };
    for (const auto& [path, told, data, code, error] : {Case{"echo", "done/echo\n", "", 200, ""},
             {"299", "done/299\n", "body", 299, ""}, {"302", "done/302\n", "", 200, ""},
             {"300", "failed/300\n", "", 300, "[HovHttp2 Error]HTTP Error:ResponseCode=300"},
             {"404", "failed/404\n", "", 404, "[HovHttp2 Error]HTTP Error:ResponseCode=404"}})
    {
        const auto request = Get(path);
        EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Working);
        RunUntilTold(told);
        EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Idle);
        EXPECT_EQ(request->ResponseParameter.Data, data) << path;
        EXPECT_EQ(request->ResponseParameter.ResponseCode, code) << path;
        EXPECT_EQ(request->ResponseParameter.ErrorMessage, error) << path;
    }

    const auto post = Make<PostRequest>("echo");
    post->Data = std::string(3'000'000, 'x');
    post->Headers = {"X-Mark: yes", "Content-Type: application/x-msgpack"};
    HovHttp2::Post(post);
    RunUntilTold("done/echo\n");
    EXPECT_TRUE(post->ResponseParameter.Data == "marked " + post->Data);
    EXPECT_TRUE(post->ResponseParameter.RawHeader.starts_with("HTTP/1.1 200 "));
    EXPECT_NE(post->ResponseParameter.RawHeader.find("\r\nContent-Type: application/x-msgpack\r\n"), std::string::npos);
    Post("302", "x");
    RunUntilTold("failed/302\n"); // a post is never sent elsewhere
}

TEST_F(HovHttp2Test, RepeatsOnlyWhatCanDoNoHarm)
{
    Start();
    _server->SetFault({.What = Kind::DroppedConnection, .Times = 2});
    Get("echo");
    RunUntilTold("done/echo\n");
    EXPECT_EQ(_served, 3);

    _server->SetFault({.What = Kind::DroppedConnection, .Times = 3});
    Get("echo");
    RunUntilTold("failed/echo\n");

    _served = 0;
    _server->SetFault({.What = Kind::DroppedConnection, .Times = 1});
    Post("echo", "buy");
    RunUntilTold("failed/echo\n");
    EXPECT_EQ(_served, 1);
}

TEST_F(HovHttp2Test, WithoutAConnectionAllWaitsUntilSomebodyDecides)
{
    Start();
    HttpServer::Setting again = _setting;
    again.Port = std::stoi(_server->Uri().substr(std::string("http://127.0.0.1:").size()));
    const auto get = Make<GetRequest>("echo");
    const auto post = Make<PostRequest>("299");
    _server.reset();

    HovHttp2::Get(get);
    HovHttp2::Post(post);
    RunUntil([] { return IsNetworkError(0); });
    EXPECT_EQ(GetErrorDetails(0), Error::CouldntConnect);
    EXPECT_NE(GetErrorMessage(0), "");
    EXPECT_EQ(_told, "");

    _server = std::make_unique<HttpServer>(again);
    ResumeRequests(0);
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Working);
    EXPECT_EQ(GetErrorDetails(0), Error::None);
    RunUntilTold("done/echo\ndone/299\n");

    _server.reset();
    HovHttp2::Post(post);
    RunUntil([] { return IsNetworkError(0); });
    Abort(0);
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::Idle);
    RunUntilTold("aborted/299\n");
}

TEST_F(HovHttp2Test, ASilentConnectionStopsItsGroupOnly)
{
    Start({.ConnectionTimeout = 1});
    Abort(0); // of nothing
    const int other = CreateRequestGroup("other", HttpVersion::HttpVersion11);
    Listen(other);
    _server->SetFault({.What = Kind::NoAnswer, .Times = 1});
    Post("echo", "a");
    RunUntil([this] { return _served == 1; });
    const auto second = Make<GetRequest>("299");
    second->RequestGroupId = other;
    HovHttp2::Get(second);
    RunUntilTold("done/299\n");
    RunUntil([] { return IsNetworkError(0); });
    EXPECT_EQ(GetErrorDetails(0), Error::ConnectionTimeout);
    EXPECT_EQ(GetGroupStatus(other), HovHttp2Status::Idle);
    ResumeRequests(0);
    RunUntilTold("done/echo\n");
}

TEST_F(HovHttp2Test, NothingAbortedCompletes)
{
    Start();
    _server->SetFault({.What = Kind::NoAnswer, .Path = "/299"});
    Get("echo"); // has its answer when the abort comes
    Get("299"); // hasn't
    while (_served < 2)
        usleep(1000);
    Abort(0);
    EXPECT_FALSE(IsConnecting(0));
    Get("404"); // comes afterwards
    RunUntilTold("aborted/echo\naborted/299\nfailed/404\n");
    EXPECT_FALSE(IsConnecting(0));
}

TEST_F(HovHttp2Test, BeginsAnewInAnotherNetwork)
{
    std::string network = "home";
    Start({}, {.Reachability = [&] { return network; }});
    const auto moves = [&](const char* to)
    {
        network = to;
        for (int i = 0; i < 30; ++i)
            Update();
    };
    _server->SetFault({.What = Kind::NoAnswer, .Times = 2});
    Get("echo");
    Post("299", "buy");
    RunUntil([this] { return _served == 2; });
    moves("");
    EXPECT_EQ(_told, "");
    moves("street");
    RunUntil([this] { return _told.size() == 21; });
    EXPECT_NE(_told.find("done/echo\n"), std::string::npos);
    EXPECT_NE(_told.find("failed/299\n"), std::string::npos); // the server may have it already
    EXPECT_EQ(_served, 3);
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
        const char *Hash, *Told, *Content;
    };
    for (const auto& [path, algorithm, hash, told, content] : {Case{"new", None, "", "done/new\n", "abc"},
             {"empty", None, "", "done/empty\n", ""}, {"missing", None, "", "failed/missing\n", "old"},
             {"new", MD5, "900150983cd24fb0d6963f7d28e17f72", "done/new\n", "abc"},
             {"new", CRC32, "352441C2", "done/new\n", "abc"}, {"empty", CRC32, "00000000", "done/empty\n", ""},
             {"new", CRC32, "352441C3", "failed/new\n", "old"}, {"new", MD5, "", "failed/new\n", "old"},
             {"new", HashAlgorithmType(100), "", "failed/new\n", "old"}})
    {
        const std::string target = _folder + "/deep/er/target";
        ASSERT_TRUE(Shared::WriteFileSafely(target, "old"));
        const auto request = Make<GetFileRequest>(path);
        request->SavePath = _folder + "\\deep\\er\\target";
        request->HashAlgorithm = algorithm;
        request->ExpectHash = hash;
        HovHttp2::Get(request);
        RunUntilTold(told);
        EXPECT_EQ(Shared::ReadWholeFile(target), content) << path << hash;
    }
    EXPECT_TRUE(std::filesystem::is_empty(_folder + "/zirnhttp2tmp"));

    const auto request = Make<GetFileRequest>("new");
    request->SavePath = "bare";
    HovHttp2::Get(request);
    RunUntilTold("done/new\n");
    EXPECT_EQ(Shared::ReadWholeFile(_folder + "/zirnhttp2tmp/bare"), "abc");
    request->SavePath = _folder + "/new/below a file";
    HovHttp2::Get(request);
    RunUntilTold("failed/new\n");
}

TEST_F(HovHttp2Test, TellsTheProgressOfItsGroup)
{
    Start();
    ASSERT_TRUE(Shared::WriteFileSafely(_folder + "/file", std::string(5'000'000, 'x')));
    int64_t expected = 0, moved = 0, soFar = 0;
    SetProgressCallback(
        [&](int64_t all, int64_t delta, int64_t arrived)
        {
            expected = all;
            moved += delta;
            soFar = arrived;
        },
        0);
    for (int round = 1; round <= 2; ++round)
    {
        Get("file");
        Get("file");
        Get("404");
        RunUntil([] { return !IsConnecting(0); });
        EXPECT_EQ(expected, 10'000'000);
        EXPECT_EQ(soFar, 10'000'000);
        EXPECT_GE(moved, round * 10'000'000);
    }
}

TEST_F(HovHttp2Test, EndsOnceAndForAllWithoutAPlaceForFiles)
{
    ASSERT_TRUE(Shared::WriteFileSafely(_folder, "a file"));
    Start({}, {.DownloadTemporaryPath = _folder});
    Get("echo");
    EXPECT_THROW(RunUntil([] { return false; }), CriticalErrorException);
    EXPECT_EQ(_told, "failed/echo\n");
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::CriticalError);
    EXPECT_EQ(GetErrorDetails(0), Error::FileIOCritical);
    EXPECT_EQ(GetErrorMessage(0).rfind("[HovHttp2 Exception]ErrorCause : FileIOCritical, ErrorOccurredFunc : "
                                       "HovHttp2.Initialize, NativeStackTrace : ",
                  0),
        0u);
    Get("299");
    EXPECT_EQ(_told, "failed/echo\nfailed/299\n") << "at once";
    Update();
    Abort(0);
    EXPECT_EQ(GetGroupStatus(0), HovHttp2Status::CriticalError);
}

TEST_F(HovHttp2Test, HasSoManyGroups)
{
    EXPECT_THROW(Start({}, {.MaxGroupCount = 0}), ImplementationException);
    EXPECT_THROW(Get("echo"), ImplementationException);
    Start({}, {.MaxGroupCount = 2});
    EXPECT_EQ(CreateRequestGroup("a", HttpVersion::HttpVersion11), 1);
    EXPECT_THROW(CreateRequestGroup("b", HttpVersion::HttpVersion11), ImplementationException);
}

TEST_F(HovHttp2Test, TrustsOnlyWhomItShould)
{
    const std::string key = _folder + "/key", certificate = _folder + "/certificate";
    std::filesystem::create_directories(_folder);
    ASSERT_EQ(
        std::system(("openssl req -x509 -newkey rsa:2048 -nodes -subj /CN=test -addext subjectAltName=IP:127.0.0.1"
                     " -keyout "
            + key + " -out " + certificate + " 2>/dev/null")
                .c_str()),
        0);
    HttpServer::Setting secure = _setting;
    secure.KeyFile = key;
    secure.CertificateFile = certificate;
    _server = std::make_unique<HttpServer>(secure);

    Start();
    Get("echo");
    RunUntil([] { return IsNetworkError(0); });
    EXPECT_EQ(GetErrorDetails(0), Error::VerifyCacert);
    SetOption({.CaFile = certificate}, 0);
    ResumeRequests(0);
    RunUntilTold("done/echo\n");

    std::vector<Ref<GetRequest>> many;
    for (int i = 0; i < 300; ++i)
        many.push_back(Get("echo"));
    RunUntil([] { return !IsConnecting(0); });
    for (const auto& request : many)
        ASSERT_TRUE(request->ResponseParameter.RawHeader.starts_with("HTTP/2 200"));
}
