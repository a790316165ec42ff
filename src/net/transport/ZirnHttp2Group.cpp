#include "net/transport/ZirnHttp2Group.hpp"

#include "base/Log.hpp"

#include <algorithm>
#include <new>
#include <stdexcept>

namespace App
{

using namespace HovHttp2;

namespace
{

// What it means when a transfer ends before it had a connection; None for other reasons.
Error ConnectionError(CURLcode result)
{
    switch (result)
    {
    case CURLE_COULDNT_RESOLVE_PROXY: return Error::ResolveProxy;
    case CURLE_COULDNT_RESOLVE_HOST: return Error::ResolveHost;
    case CURLE_COULDNT_CONNECT:
    case CURLE_SEND_ERROR:
    case CURLE_RECV_ERROR: return Error::CouldntConnect;
    case CURLE_OPERATION_TIMEDOUT: return Error::ConnectionEstablishTimeout;
    case CURLE_SSL_CONNECT_ERROR: return Error::SslConnect;
    case CURLE_PEER_FAILED_VERIFICATION: return Error::VerifyCacert;
    case CURLE_SSL_CACERT_BADFILE: return Error::BadFormatCacert;
    case CURLE_SSL_PINNEDPUBKEYNOTMATCH: return Error::PpkIsNotmatch;
    default: return Error::None;
    }
}

bool IsBrokenOff(CURLcode result)
{
    constexpr CURLcode All[] = {
        CURLE_SEND_ERROR, CURLE_RECV_ERROR, CURLE_GOT_NOTHING, CURLE_PARTIAL_FILE, CURLE_HTTP2, CURLE_HTTP2_STREAM};
    return std::ranges::find(All, result) != std::end(All);
}

} // namespace

ZirnHttp2Group::ZirnHttp2Group(std::string authority, HttpVersion version, const InitializeParameter& parameter)
    : _authority(std::move(authority)),
      _version(version),
      _folder(parameter.DownloadTemporaryPath),
      _maxConnection(parameter.MaxConnection),
      _maxStream(parameter.MaxStream)
{
    Connect();
}

void ZirnHttp2Group::Connect()
{
    _multi.reset(curl_multi_init());
    if (!_multi)
        throw std::bad_alloc();
    curl_multi_setopt(_multi.get(), CURLMOPT_MAX_TOTAL_CONNECTIONS, _maxConnection);
    curl_multi_setopt(_multi.get(), CURLMOPT_MAX_CONCURRENT_STREAMS, _maxStream);
}

void ZirnHttp2Group::Send(int64_t number, Ref<const Request> request)
{
    _waiting.try_emplace({request->Priority, number}, number, request, _folder);
}

void ZirnHttp2Group::Abort()
{
    _waiting.clear();
    _active.clear();
    ResumeRequests();
}

void ZirnHttp2Group::ResumeRequests()
{
    _state.Error = Error::None;
    _state.ErrorMessage.clear();
    ++_state.Orders;
}

void ZirnHttp2Group::Disconnect()
{
    if (_state.Error != Error::None)
        return;
    while (!_active.empty())
        PutBack(_active.begin()); // also what the server may have had: it knows the same bytes again
    Connect();
}

void ZirnHttp2Group::Update()
{
    if (!IsBusy())
        return;
    int count = 0;
    if (const CURLMcode result = curl_multi_perform(_multi.get(), &count); result != CURLM_OK)
        throw std::runtime_error(curl_multi_strerror(result));
    for (auto& [key, transfer] : _active)
        _state.ReceivedSize += transfer.TakeProgress();

    while (const CURLMsg* message = curl_multi_info_read(_multi.get(), &count))
    {
        const ZirnHttp2Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        OnEnd(_active.find(transfer->Order()), message->data.result);
    }
    if (IsSilent())
        Lose(Error::ConnectionTimeout, "no answer");
    if (_state.Error != Error::None)
        StopAll();
    else
        StartWaiting(); // at the end, so that libcurl is known to have work at once
}

void ZirnHttp2Group::StartWaiting()
{
    while (!_waiting.empty())
    {
        // libcurl's time-outs also run while a transfer waits for a connection, so it gets no more than can go out.
        const HttpVersion version = VersionOf(_waiting.begin()->second);
        const long room = version == HttpVersion::HttpVersion20 ? std::min(_maxStream, 100L) : _maxConnection;
        if (long(_active.size()) >= room)
            return;
        const auto next = _active.insert(_waiting.extract(_waiting.begin())).position;
        next->second.Start(_multi.get(), _options, version);
    }
}

HttpVersion ZirnHttp2Group::VersionOf(const ZirnHttp2Transfer& transfer) const
{
    return transfer.IsSecure() ? _version : std::min(_version, HttpVersion::HttpVersion11);
}

void ZirnHttp2Group::OnEnd(Transfers::iterator place, CURLcode result)
{
    ZirnHttp2Transfer& transfer = place->second;
    if (result == CURLE_OK)
        return Finish(place, transfer.Complete());
    const std::string message = transfer.MessageOf(result);
    const Error unconnected = transfer.IsSent() ? Error::None : ConnectionError(result);
    const bool isHarmless = unconnected != Error::None || (IsBrokenOff(result) && !transfer.IsPost());
    if (isHarmless && transfer.Retries++ < _options.RetryCount)
        return PutBack(place);
    if (unconnected == Error::None)
        return Finish(place, transfer.Fail(message));
    PutBack(place);
    Lose(unconnected, message);
}

void ZirnHttp2Group::Finish(Transfers::iterator place, HttpResponseParameter response)
{
    ZirnHttp2Transfer& transfer = place->second;
    if (!response.ErrorMessage.empty())
        transfer.Stop();
    _state.ReceivedSize += transfer.TakeProgress();
    _finished.push_back({transfer.Number(), std::move(response)});
    _active.erase(place);
}

void ZirnHttp2Group::PutBack(Transfers::iterator place)
{
    place->second.Stop();
    _state.ReceivedSize += place->second.TakeProgress();
    _waiting.insert(_active.extract(place));
}

void ZirnHttp2Group::Lose(Error error, const std::string& message)
{
    _state.Error = error;
    _state.ErrorMessage = message;
}

// The requests that were on their way begin again some day, over new connections.
void ZirnHttp2Group::StopAll()
{
    Log::Warning("net", _authority, ": ", NameOf(_state.Error), ", ", _state.ErrorMessage);
    while (!_active.empty())
        PutBack(_active.begin());
    for (auto& [key, transfer] : _waiting)
        transfer.Retries = 0;
    Connect();
}

bool ZirnHttp2Group::IsSilent() const
{
    const auto isSilent = [this](const auto& entry) { return entry.second.Silence() > _options.ConnectionTimeout; };
    const auto silent = std::ranges::find_if(_active, isSilent);
    if (silent == _active.end())
        return false;
    // Over HTTP/2 all share one connection, which lives as long as one of them gets anything.
    return VersionOf(silent->second) != HttpVersion::HttpVersion20 || std::ranges::all_of(_active, isSilent);
}

} // namespace App
