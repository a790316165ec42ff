#include "net/transport/ZirnHttp2Transfer.hpp"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <strings.h>
#include <unistd.h>
#include <utility>

namespace App
{

using namespace HovHttp2;

namespace
{

constexpr std::string_view ErrorMark = "[HovHttp2 Error]";

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// 0 or the system's error number. The target is replaced at once or not at all.
int MoveFile(const std::string& from, const std::string& to)
{
    if (::rename(from.c_str(), to.c_str()) == 0)
        return 0;
    if (errno != EXDEV)
        return errno;
    const std::string beside = to + ".new"; // on another file system: copied there first
    std::error_code error;
    std::filesystem::copy_file(from, beside, std::filesystem::copy_options::overwrite_existing, error);
    if (!error)
        std::filesystem::rename(beside, to, error);
    return error.value();
}

} // namespace

ZirnHttp2Transfer::ZirnHttp2Transfer(int64_t number, Ref<const Request> request, const std::string& folder)
    : _number(number),
      _request(std::move(request)),
      _post(dynamic_cast<const PostRequest*>(_request.get())),
      _toFile(dynamic_cast<const GetFileRequest*>(_request.get())),
      _temporaryPath(folder + std::to_string(number))
{
}

ZirnHttp2Transfer::~ZirnHttp2Transfer()
{
    Stop();
    if (_toFile)
        ::unlink(_temporaryPath.c_str());
}

void ZirnHttp2Transfer::Start(CURLM* multi, const Options& options, HttpVersion version)
{
    _curl = curl_easy_init();
    if (!_curl)
        throw std::bad_alloc();
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_URL, _request->Uri.c_str());
    Set(CURLOPT_ERRORBUFFER, _error);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L); // stopping must not wait for a name server
    Set(CURLOPT_BUFFERSIZE, 256L * 1024);
    Set(CURLOPT_PREREQFUNCTION, OnConnected);
    Set(CURLOPT_PREREQDATA, this);
    Set(CURLOPT_HEADERFUNCTION, OnHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_WRITEFUNCTION, OnBody);
    Set(CURLOPT_WRITEDATA, this);

    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_HTTP_VERSION,
        long(version == HttpVersion::HttpVersion20      ? CURL_HTTP_VERSION_2TLS
                : version == HttpVersion::HttpVersion11 ? CURL_HTTP_VERSION_1_1
                                                        : CURL_HTTP_VERSION_1_0));
    Set(CURLOPT_PIPEWAIT, long(version == HttpVersion::HttpVersion20)); // rather share a connection than open one
    Set(CURLOPT_SSLVERSION,
        long(options.MinSecurityVersion == SecurityVersion::SecurityVersionTls12 ? CURL_SSLVERSION_TLSv1_2
                                                                                 : CURL_SSLVERSION_TLSv1_3)
            | (options.MaxSecurityVersion == SecurityVersion::SecurityVersionTls12 ? CURL_SSLVERSION_MAX_TLSv1_2
                                                                                   : CURL_SSLVERSION_MAX_TLSv1_3));
    if (!options.CaFile.empty())
        Set(CURLOPT_CAINFO, options.CaFile.c_str());
    if (!options.PinnedPubkeySha.empty())
        Set(CURLOPT_PINNEDPUBLICKEY, ("sha256//" + options.PinnedPubkeySha).c_str());
    Set(CURLOPT_PROXY, options.ProxyUri.c_str());
    Set(CURLOPT_NOPROXY, options.NoProxyUri.c_str());
    Set(CURLOPT_CONNECTTIMEOUT, long(options.ConnectionEstablishmentTimeout));
    Set(CURLOPT_TIMEOUT, long(_toFile ? 0 : options.RequestTimeout));

    if (_post)
    {
        // libcurl would repeat a post by itself when an old connection turns out to be dead. It can't when the body
        // comes through a function that knows no way back; OnConnected stops one without a body.
        Set(CURLOPT_POST, 1L);
        Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_post->Data.size()));
        Set(CURLOPT_READFUNCTION, OnSend);
        Set(CURLOPT_READDATA, this);
        _headers = curl_slist_append(_headers, "Expect:");
    }
    else
    {
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_REDIR_PROTOCOLS_STR, IsSecure() ? "https" : "http,https");
    }
    for (const std::string& header : _request->Headers)
        _headers = curl_slist_append(_headers, header.c_str());
    Set(CURLOPT_HTTPHEADER, _headers);

    if (_toFile)
    {
        _file = std::fopen(_temporaryPath.c_str(), "wb");
        _hash = IHashCalculator::Create(_toFile->HashAlgorithm);
    }
    _multi = multi;
    curl_multi_add_handle(_multi, _curl);
}

void ZirnHttp2Transfer::Stop()
{
    if (!_curl)
        return;
    curl_multi_remove_handle(_multi, _curl);
    curl_easy_cleanup(std::exchange(_curl, nullptr));
    curl_slist_free_all(std::exchange(_headers, nullptr));
    if (_file)
        std::fclose(std::exchange(_file, nullptr));
    _isSent = false;
    _sentBody = 0;
    _response = {};
    _error[0] = '\0';
}

double ZirnHttp2Transfer::Silence() const { return _isSent ? Now() - _lastMove : 0; }
void ZirnHttp2Transfer::Touch() { _lastMove = Now(); }

int64_t ZirnHttp2Transfer::TakeProgress() { return _response.DataSize - std::exchange(_told, _response.DataSize); }

int ZirnHttp2Transfer::OnConnected(void* self, char*, char*, int, int)
{
    auto& transfer = *static_cast<ZirnHttp2Transfer*>(self);
    if (std::exchange(transfer._isSent, true) && transfer._post && transfer._post->Data.empty())
        return CURL_PREREQFUNC_ABORT;
    transfer.Touch();
    return CURL_PREREQFUNC_OK;
}

size_t ZirnHttp2Transfer::OnHeader(char* line, size_t, size_t size, void* self)
{
    auto& transfer = *static_cast<ZirnHttp2Transfer*>(self);
    const std::string_view text(line, size);
    if (text.starts_with("HTTP/")) // a redirect brings several answers, the last one counts
        transfer._response.RawHeader.clear();
    transfer._response.RawHeader.append(text);
    transfer.Touch();
    return size;
}

size_t ZirnHttp2Transfer::OnBody(char* bytes, size_t, size_t size, void* self)
{
    auto& transfer = *static_cast<ZirnHttp2Transfer*>(self);
    transfer.Touch();
    if (!transfer._toFile)
        transfer._response.Data.append(bytes, size);
    else if (!transfer._file || std::fwrite(bytes, 1, size, transfer._file) != size)
        return 0;
    if (transfer._hash)
        transfer._hash->Add({bytes, size});
    transfer._response.DataSize += int64_t(size);
    return size;
}

size_t ZirnHttp2Transfer::OnSend(char* to, size_t, size_t room, void* self)
{
    auto& transfer = *static_cast<ZirnHttp2Transfer*>(self);
    transfer.Touch();
    const size_t size = transfer._post->Data.copy(to, room, transfer._sentBody);
    transfer._sentBody += size;
    return size;
}

HttpResponseParameter ZirnHttp2Transfer::Complete()
{
    long code = 0;
    curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &code);
    _response.ResponseCode = uint32_t(code);
    if (code < 200 || code > 299)
        return Fail(std::string(ErrorMark) + "HTTP Error:ResponseCode=" + std::to_string(code));
    if (std::string fault = _toFile ? PlaceFile() : ""; !fault.empty())
        return Fail(std::string(ErrorMark) + fault);
    const char* uri = nullptr;
    curl_easy_getinfo(_curl, CURLINFO_EFFECTIVE_URL, &uri);
    _response.FinalUri = uri ? uri : "";
    return std::move(_response);
}

HttpResponseParameter ZirnHttp2Transfer::Fail(std::string message)
{
    return {.ResponseCode = _response.ResponseCode,
        .RawHeader = std::move(_response.RawHeader),
        .ErrorMessage = std::move(message)};
}

std::string ZirnHttp2Transfer::PlaceFile()
{
    if (!_file || std::fclose(std::exchange(_file, nullptr)) != 0)
        return "can't write " + _temporaryPath;
    if (_toFile->HashAlgorithm != HashAlgorithmType::None
        && (!_hash || ::strcasecmp(_hash->Hash().c_str(), _toFile->ExpectHash.c_str()) != 0))
        return "hash mismatch(" + _toFile->SavePath + ")";
    if (const int error = MoveFile(_temporaryPath, _toFile->SavePath))
        return "Rename failed(errno=" + std::to_string(error) + ", filepath=" + _toFile->SavePath + ")";
    return "";
}

std::string ZirnHttp2Transfer::MessageOf(CURLcode result) const
{
    return _error[0] ? _error : curl_easy_strerror(result);
}

} // namespace App
