/*
 * Drives the HTTP manager against a small local server that answers with the method and body it
 * received. Requests go out through a group, frames are run until they are done, and lost
 * connections reach Decide, which retries or aborts them as the test has chosen. The server can be
 * dropped and built again on the same port, so a request may outlive it. The last two tests run
 * SetUp a second time over a prepared cache folder to see how the manager starts.
 */
#include "base/SafeFile.hpp"
#include "core/ErrorManager.hpp"
#include "engine/Platform.hpp"
#include "net/Http2Manager.hpp"
#include "net/Http2Request.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/Frames.hpp"
#include "tests/KeptPort.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <filesystem>

using namespace App;
using Server::HttpServer;

namespace
{

class Http2Test : public testing::Test, public Tracked
{
public:
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder);
        auto* object = new SceneObject("Boot");
        object->Add<ErrorManager>()->SetCallback({this, &Http2Test::Decide});
        _manager = object->Add<Http2Manager>();
        // With no retries of the manager's own, a lost connection comes straight to Decide.
        _manager->Initialize({.RetryCount = 0});
        _group = _manager->AddGroup("server", HovHttp2::HttpVersion::HttpVersion11);
    }
    void TearDown() override { Scene::Clear(); }

    // Retries or gives up, as `_isRetry` says.
    Routine Decide(ErrorManager::Controller controller)
    {
        for (const auto& error : controller.Errors)
            _told.push_back(error);
        if (_isRetry)
            controller.RetryAll();
        else
            controller.AbortAll();
        co_yield Frame{};
    }

    const OwnFolder _folder;
    const HttpServer::Handler _echo = [](const HttpServer::Request& request)
    { return HttpServer::Answer{.Body = request.Method + request.Body}; };
    // The number stays the same for the whole test, so an address taken from the first server is
    // good for the next one too. It must be declared before the setting that reads it.
    const KeptPort _port;
    const HttpServer::Setting _setting{.OnRequest = _echo, .Port = _port.Number};
    std::unique_ptr<HttpServer> _server = std::make_unique<HttpServer>(_setting);
    Handle<Http2Manager> _manager;
    Ref<Http2Group> _group;
    bool _isRetry = false;
    std::vector<Ref<IError>> _told;
};

} // namespace

TEST_F(Http2Test, ARequestCanBeAwaitedAndSentAgain)
{
    Http2Request request;
    EXPECT_FALSE(request.IsDone());
    request.Post(_server->Uri(), "body", _group->GroupId());
    EXPECT_TRUE(_group->IsConnecting());
    RunUntil([&] { return !request.KeepWaiting(); });
    EXPECT_EQ(request.Data(), "POSTbody");
    const auto headers = request.ResponseHeaders();
    EXPECT_EQ(headers.at("Content-Type"), "application/x-msgpack");
    EXPECT_FALSE(headers.contains("Date")) << "a value with colons";
    // Progress counts the bytes of the answer: "POSTbody" has 8, and after the reset "GET" has 3.
    EXPECT_EQ(_group->TotalProgressSize(), 8);
    _group->ResetProgress();

    request.Get(_server->Uri(), _group->GroupId());
    // Starting the same object again clears its done state and its old data at once, before a
    // frame has run.
    EXPECT_FALSE(request.IsDone());
    EXPECT_EQ(request.Data(), "");
    RunUntil([&] { return !request.KeepWaiting(); });
    EXPECT_EQ(request.Data(), "GET");
    EXPECT_EQ(_group->TotalProgressSize(), 3);

    request.Download(_server->Uri(), _folder + "/file", "", _group->GroupId());
    RunUntil([&] { return !request.KeepWaiting(); });
    EXPECT_EQ(Shared::ReadWholeFile(_folder + "/file"), "GET");
    EXPECT_FALSE(request.IsError());
    // This digest doesn't match the body "GET". The request fails although the server said 200,
    // and no file is left under the name asked for.
    request.Download(_server->Uri(), _folder + "/other", "900150983cd24fb0d6963f7d28e17f72", _group->GroupId());
    RunUntil([&] { return !request.KeepWaiting(); });
    EXPECT_TRUE(request.IsError());
    EXPECT_EQ(request.ResponseCode(), 200);
    EXPECT_FALSE(std::filesystem::exists(_folder + "/other"));

    // Group 99 was not added, so the request ends in an error without waiting for a frame.
    request.Get(_server->Uri(), 99);
    EXPECT_TRUE(request.IsDone() && request.IsError()) << "no such group";
}

TEST_F(Http2Test, ThePlayerDecidesWhenTheConnectionIsLost)
{
    // The address is copied first, as it can't be asked for once the server is gone.
    const std::string uri = _server->Uri();
    _server.reset();
    Http2Request first, second;
    first.Post(uri, "1", _group->GroupId());
    second.Post(uri, "2", _group->GroupId());
    _isRetry = true;
    RunUntil([&] { return _told.size() == 2; }); // lost again after the first retry
    EXPECT_EQ(_told[0]->ErrorId(), -492);
    EXPECT_TRUE(_told[0]->ErrorMessage().starts_with("HovHttp2 Error:CouldntConnect, GroupId:1, "));
    EXPECT_FALSE(_told[0]->IsSilent());

    // Both requests are still being retried, so they reach the new server and end with their own
    // bodies.
    _server = std::make_unique<HttpServer>(_setting);
    RunUntil([&] { return first.IsDone() && second.IsDone(); });
    EXPECT_EQ(first.Data() + second.Data(), "POST1POST2");

    _server.reset();
    _isRetry = false;
    // The group's silence is passed on to the error that Decide receives.
    _group->IsSilent = true;
    first.Post(uri, "1", _group->GroupId());
    RunUntil([&] { return first.IsDone(); });
    EXPECT_TRUE(first.IsError());
    EXPECT_TRUE(_told.back()->IsSilent());
    EXPECT_FALSE(_group->IsConnecting());
}

TEST_F(Http2Test, HalfADownloadGoesWithTheNextStart)
{
    // The fixture has already started a manager. It is cleared away so that the file can be
    // planted before a new one looks at the folder.
    Scene::Clear();
    const std::string half = _folder + "/persistent/Http2Cache/zirnhttp2tmp/700";
    ASSERT_TRUE(Shared::WriteFileSafely(half, "half"));
    SetUp();
    EXPECT_FALSE(std::filesystem::exists(half));
}

TEST_F(Http2Test, WithoutATransportThePlayerIsAskedForEver)
{
    Scene::Clear();
    std::filesystem::remove_all(_folder + "/persistent/Http2Cache");
    // A plain file where the cache folder belongs keeps the transport from starting.
    ASSERT_TRUE(Shared::WriteFileSafely(_folder + "/persistent/Http2Cache", "a file"));
    SetUp();
    // Decide aborts here, and yet the same error is handed to it again.
    RunUntil([&] { return _told.size() == 3; });
    EXPECT_EQ(_told[0], _told[2]);
    EXPECT_EQ(_told[0]->ErrorId(), -995);
    Http2Request request;
    request.Get(_server->Uri(), 0);
    EXPECT_TRUE(request.IsError());
}
