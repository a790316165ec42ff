#include "base/SafeFile.hpp"
#include "benchmark/Benchmark.hpp"
#include "engine/Platform.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"
#include "net/protocol/SecureId.hpp"
#include "net/transport/HovHttp2.hpp"
#include "records/protocol/account.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/Certificate.hpp"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <unistd.h>

using namespace App;
using namespace Shared;

namespace
{

void Shell(const std::string& command)
{
    if (std::system(command.c_str()) != 0)
        throw std::runtime_error("failed: " + command);
}

// Fetches the files, all at once, with our transport and with the curl command.
class Downloads
{
public:
    Downloads()
    {
        std::filesystem::create_directories(_folder + "/got");
        MakeCertificate(_folder + "/key", _folder + "/ca");
        _server.emplace(Server::HttpServer::Setting{
            .Folder = _folder, .KeyFile = _folder + "/key", .CertificateFile = _folder + "/ca"});
        HovHttp2::Initialize({.CaFile = _folder + "/ca"}, {.DownloadTemporaryPath = _folder});
    }
    ~Downloads()
    {
        HovHttp2::Uninitialize();
        _server.reset();
        std::filesystem::remove_all(_folder);
    }

    double AgainstCurl(int count, size_t size)
    {
        std::string list;
        for (int i = 0; i < count; ++i)
        {
            const std::string name = std::to_string(i);
            std::ofstream(_folder + "/" + name) << std::string(size, char('a' + i % 26));
            list += "url=" + _server->Uri() + name + "\noutput=" + _folder + "/got/" + name + "\n";
        }
        std::ofstream(_folder + "/list") << list;
        // The game fetches what it hasn't got. To put a file in another one's place takes the disk longer.
        const auto clear = [this]
        {
            std::filesystem::remove_all(_folder + "/got");
            std::filesystem::create_directories(_folder + "/got");
        };
        const double curl = Benchmark::Seconds([&]
            { Shell("curl -s --http2 -Z --cacert " + _folder + "/ca -K " + _folder + "/list 2>/dev/null"); }, clear);
        return Benchmark::Seconds([&] { Fetch(count); }, clear) / curl;
    }

private:
    void Fetch(int count)
    {
        std::vector<Ref<HovHttp2::GetFileRequest>> requests;
        for (int i = 0; i < count; ++i)
        {
            const auto request = MakeRef<HovHttp2::GetFileRequest>();
            request->Uri = _server->Uri() + std::to_string(i);
            request->SavePath = _folder + "/got/" + std::to_string(i);
            HovHttp2::Send(request);
            requests.push_back(request);
        }
        while (HovHttp2::GetGroupStatus(0) == HovHttp2::HovHttp2Status::Working)
        {
            usleep(100);
            HovHttp2::Update();
        }
        for (const auto& request : requests)
            if (request->Status != HovHttp2::RequestStatus::Ok)
                throw std::runtime_error("a download failed: " + request->Uri);
    }

    const std::string _folder = std::filesystem::temp_directory_path() / ("hovra-benchmark" + std::to_string(getpid()));
    std::optional<Server::HttpServer> _server;
};

// From the record of an enciphered login to the record of its answer, through the local server. Most of it is the
// disk's time: the player is written down before anybody hears of it.
double LoginsAgainstTheirFile()
{
    constexpr int Times = 20;
    const std::string folder = std::filesystem::temp_directory_path() / ("hovra-login" + std::to_string(getpid()));
    Server::GameServer game({.StateFolder = folder,
        .TablesFolder = Engine::Folders::BuiltIn() + "/tables",
        .ContentFolder = Engine::Folders::BuiltIn() + "/content/server"});
    const Server::HttpServer server({.OnRequest = [&game](const auto& request)
        { return Server::HttpServer::Answer{.Body = game.Run(request.Path, request.Body).Body}; }});
    HovHttp2::Initialize({}, {.DownloadTemporaryPath = folder});
    const auto ask = [&server]<class Request>(const Request& request)
    {
        const auto post = MakeRef<HovHttp2::PostRequest>();
        post->Uri = server.Uri() + std::string(FindMessage(RecordOf<Request>::Info)->Path);
        post->Data = *ProtocolByteBuffer::Wrap(RecordOf<Request>::Info, &request);
        HovHttp2::Send(post);
        while (!post->IsDone())
        {
            usleep(20); // the server works on the same processors
            HovHttp2::Update();
        }
        return ProtocolByteBuffer::Unwrap(RecordOf<ResponseOf<Request>>::Info, post->ResponseParameter.Data)
            .template As<ResponseOf<Request>>();
    };
    ProtocolRegisterUserV2Request registration;
    registration.Confirm = ask(registration)->Confirm;
    const auto account = ask(registration);
    ProtocolCmdLoginRequest login;
    login.AccountId = account->AccountId;
    login.Uuid = account->Uuid;
    login.SecureId = ComputeSecureId(account->AccountId);
    const double logins = Benchmark::Seconds(
        [&]
        {
            for (int i = 0; i < Times; ++i)
                if (ask(login)->SessionId.empty())
                    throw std::runtime_error("the login was refused");
        });
    std::string player;
    for (const auto& entry : std::filesystem::directory_iterator(folder + "/players"))
        player = ReadWholeFile(entry.path()).value_or(player);
    const double files = Benchmark::Seconds(
        [&]
        {
            for (int i = 0; i < Times; ++i)
                if (!WriteFileSafely(folder + "/players/copy", player))
                    throw std::runtime_error("can't write into " + folder);
        });
    HovHttp2::Uninitialize();
    std::filesystem::remove_all(folder);
    return logins / files;
}

} // namespace

void Benchmark::MeasureNetwork()
{
    Report("a login at the local server, which writes it down, against writing that file", LoginsAgainstTheirFile(), 2);
    Downloads downloads;
    Report("200 small files over HTTP/2, against curl", downloads.AgainstCurl(200, 20'000), 1.3);
    Report("a file of 100 MB over HTTP/2, against curl", downloads.AgainstCurl(1, 100'000'000), 1.3);
}
