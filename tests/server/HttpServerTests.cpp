#include "server/http/HttpServer.hpp"

#include "base/SafeFile.hpp"
#include "tests/Certificate.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <curl/curl.h>

using Server::HttpServer;
using Kind = HttpServer::Fault::Kind;

namespace
{

struct Got
{
    CURLcode Result;
    long Status = 0, Version = 0;
    std::string Headers, Body;
};

size_t Append(char* bytes, size_t, size_t size, void* text)
{
    static_cast<std::string*>(text)->append(bytes, size);
    return size;
}

Got Fetch(
    const std::string& uri, const std::string& post = "", const std::string& authority = "", long milliseconds = 20'000)
{
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
    Got got;
    curl_easy_setopt(curl.get(), CURLOPT_URL, uri.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROXY, "");
    curl_easy_setopt(curl.get(), CURLOPT_PATH_AS_IS, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, milliseconds);
    curl_easy_setopt(curl.get(), CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_2TLS));
    curl_easy_setopt(curl.get(), CURLOPT_CAINFO, authority.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Append);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &got.Body);
    curl_easy_setopt(curl.get(), CURLOPT_HEADERFUNCTION, Append);
    curl_easy_setopt(curl.get(), CURLOPT_HEADERDATA, &got.Headers);
    if (!post.empty())
    {
        curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, post.data());
        curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(post.size()));
    }
    got.Result = curl_easy_perform(curl.get());
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &got.Status);
    curl_easy_getinfo(curl.get(), CURLINFO_HTTP_VERSION, &got.Version);
    return got;
}

std::optional<HttpServer::Answer> Echo(const HttpServer::Request& request)
{
    if (request.Path == "/api/fail")
        throw std::runtime_error("failed");
    if (request.Path.starts_with("/api/"))
        return HttpServer::Answer{.Body = request.Method + " " + request.Path + " " + request.Query + request.Body};
    return std::nullopt;
}

} // namespace

TEST(HttpServer, AnswersRequestsAndServesFiles)
{
    const OwnFolder folder;
    ASSERT_TRUE(Shared::WriteFileSafely(folder + "/files/a/b.bin", "content"));
    ASSERT_TRUE(Shared::WriteFileSafely(folder + "/secret", "secret"));
    HttpServer server({.OnRequest = Echo, .Folder = folder + "/files"});
    struct Case
    {
        const char *Path, *Post;
        long Status;
        const char* Body;
    };
    for (const auto& [path, post, status, body] :
        {Case{"api/x/y?a=b", "", 200, "GET /api/x/y a=b"}, {"api/x", "body", 200, "POST /api/x body"},
            {"a/b.bin", "", 200, "content"}, {"a/c.bin", "", 404, "not found"}, {"", "", 404, "not found"},
            {"../secret", "", 404, "not found"}, {"a/..%2f..%2f..%2fsecret", "", 404, "not found"}})
    {
        const Got got = Fetch(server.Uri() + path, post);
        EXPECT_EQ(got.Status, status) << path;
        EXPECT_EQ(got.Body, body) << path;
    }
    EXPECT_NE(
        Fetch(server.Uri() + "api/x").Headers.find("\r\nContent-Type: application/x-msgpack\r\n"), std::string::npos);
    EXPECT_EQ(Fetch(server.Uri() + "api/x", std::string(8 << 20, 'x')).Status, 200);
    EXPECT_NE(Fetch(server.Uri() + "api/x", std::string((8 << 20) + 1, 'x')).Status, 200);

    EXPECT_EQ(Fetch(server.Uri() + "api/fail").Status, 500);
    EXPECT_EQ(TakeErrors(), "server: /api/fail: failed\n");
    server.SetFault({.What = Kind::SlowAnswer, .Seconds = 0.02});
    EXPECT_EQ(Fetch(server.Uri() + "a/b.bin").Body, "content");
    EXPECT_EQ(Fetch(server.Uri() + "a/c.bin").Status, 404) << "nor is it there when a fault is on";
}

TEST(HttpServer, MakesTheFaultsThatItIsAskedFor)
{
    HttpServer server({.OnRequest = Echo});
    const std::string whole = Fetch(server.Uri() + "api/x").Body;
    struct Case
    {
        Kind Fault;
        CURLcode Result;
        bool IsWhole;
    };
    for (const auto& [fault, result, isWhole] :
        {Case{Kind::None, CURLE_OK, true}, {Kind::NoAnswer, CURLE_OPERATION_TIMEDOUT, false},
            {Kind::SlowAnswer, CURLE_OK, true}, {Kind::BrokenBody, CURLE_OK, false},
            {Kind::DroppedConnection, CURLE_PARTIAL_FILE, false}, {Kind::ClosedConnection, CURLE_GOT_NOTHING, false}})
    {
        server.SetFault({.What = fault, .Times = 1, .Path = "/api/", .Seconds = 0.02});
        const Got got = Fetch(server.Uri() + "api/x", "", "", fault == Kind::NoAnswer ? 500 : 20'000);
        EXPECT_EQ(got.Result, result) << int(fault);
        EXPECT_EQ(got.Body == whole, isWhole) << int(fault);
        EXPECT_EQ(Fetch(server.Uri() + "api/x").Body, whole) << "only once";
    }
}

TEST(HttpServer, SpeaksHttp2BehindItsCertificate)
{
    const OwnFolder folder;
    const std::string key = folder + "/key", certificate = folder + "/ca";
    MakeCertificate(key, certificate);
    const HttpServer server({.OnRequest = Echo, .KeyFile = key, .CertificateFile = certificate});
    const Got got = Fetch(server.Uri() + "api/x", "", certificate);
    EXPECT_EQ(got.Body, "GET /api/x ");
    EXPECT_EQ(got.Version, CURL_HTTP_VERSION_2_0);
}
