#pragma once
#include "net/transport/HashCalculator.hpp"
#include "net/transport/HovHttp2.hpp"

#include <cstdio>
#include <curl/curl.h>

namespace App
{

// One request on its way through libcurl. It may be started several times, each time from the beginning.
class ZirnHttp2Transfer
{
public:
    ZirnHttp2Transfer(int64_t number, Ref<const HovHttp2::Request> request, const std::string& folder);
    ~ZirnHttp2Transfer();

    void Start(CURLM* multi, const HovHttp2::Options& options, HovHttp2::HttpVersion version);
    void Stop();

    using Key = std::pair<HovHttp2::PriorityLevel, int64_t>;
    Key Order() const { return {_request->Priority, _number}; } // the least goes first
    int64_t Number() const { return _number; }
    bool IsSecure() const { return _request->Uri.starts_with("https:"); }
    bool IsPost() const { return _post; }
    bool IsSent() const { return _isSent; } // it had a connection: the server may have got it
    double Silence() const; // seconds without a byte on that connection

    int64_t TakeProgress(); // bytes since the last call; stopping takes all of them back
    HovHttp2::HttpResponseParameter Complete(); // puts a file in its place
    HovHttp2::HttpResponseParameter Fail(std::string message);
    std::string MessageOf(CURLcode result) const;

    int Retries = 0;

private:
    template <class T>
    void Set(CURLoption option, T value)
    {
        curl_easy_setopt(_curl, option, value);
    }
    static size_t OnHeader(char* line, size_t, size_t size, void* self);
    static size_t OnBody(char* bytes, size_t, size_t size, void* self);
    static size_t OnSend(char* to, size_t, size_t room, void* self);
    static int OnConnected(void* self, char*, char*, int, int);
    void Touch();
    std::string PlaceFile();

    const int64_t _number;
    const Ref<const HovHttp2::Request> _request;
    const HovHttp2::PostRequest* _post; // none for another kind
    const HovHttp2::GetFileRequest* _toFile;
    const std::string _temporaryPath;

    CURLM* _multi = nullptr;
    CURL* _curl = nullptr;
    curl_slist* _headers = nullptr;
    char _error[CURL_ERROR_SIZE] = "";
    std::FILE* _file = nullptr;
    std::unique_ptr<IHashCalculator> _hash;

    bool _isSent = false;
    double _lastMove = 0;
    size_t _sentBody = 0;
    HovHttp2::HttpResponseParameter _response;
    int64_t _told = 0;
};

} // namespace App
