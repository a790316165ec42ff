/*
 * The main thread's side of the transport. Orders go to the network thread as closures, and Update
 * brings back a report with the groups' states and finished requests. An index means the same
 * group in _requestGroups, in the thread's list and in the report. Issued holds the requests that
 * still wait for a result, by number. After a critical error, new requests fail at once and Update
 * does nothing more.
 */
#include "net/transport/HovHttp2Impl.hpp"

#include <algorithm>
#include <filesystem>

namespace App
{

using namespace HovHttp2;

namespace
{

// A request counts as Ok exactly when its response has no error message, so a failure has to bring
// a text.
void Finish(Request& request, HttpResponseParameter response)
{
    request.Status = response.ErrorMessage.empty() ? RequestStatus::Ok : RequestStatus::Ng;
    request.ResponseParameter = std::move(response);
}

} // namespace

HovHttp2Impl::HovHttp2Impl(const Options& options, InitializeParameter parameter)
    : _parameter(std::move(parameter)),
      _network(_parameter.Reachability())
{
    if (_parameter.MaxGroupCount < 1)
        throw ImplementationException("[HovHttp2 Exception]Initialize failed (need 0 < MaxGroupCount)");
    std::string& folder = _parameter.DownloadTemporaryPath;
    if (folder.empty())
        folder = std::filesystem::temp_directory_path().string();
    // The closing slash lets EnqueueRequest put the folder straight before a bare file name.
    folder += "/zirnhttp2tmp/";
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // Posted, so that it is thrown on the network thread; thrown here, it would leave no transport
    // that could be asked for the error.
    if (error == std::errc::not_a_directory) // else the device is full, say: each download tries again
        _thread.Post([reason = CriticalErrorException(Error::FileIOCritical, "HovHttp2.Initialize", error.message())](
                         auto&) { throw reason; });
    // Takes one of the places: with a MaxGroupCount of 8, seven are left for the caller.
    SetOption(CreateRequestGroup("default", _parameter.DefaultHttpVersion), options);
}

int HovHttp2Impl::CreateRequestGroup(const std::string& authority, HttpVersion version)
{
    // Group 0 exists by now, so the caller gets a valid index, and what it sends there fails like
    // the rest.
    if (_isCriticalError)
        return 0;
    if (int(_requestGroups.size()) >= _parameter.MaxGroupCount)
        throw ImplementationException(
            "[HovHttp2 Error]CreateRequestGroup failed(MaxGroup=" + std::to_string(_parameter.MaxGroupCount) + ").");
    // Both lists grow together; removing a group from one alone would shift the indices against
    // each other.
    _requestGroups.emplace_back();
    _thread.Post([authority, version, parameter = _parameter](NetworkThread::Groups& groups)
        { groups.emplace_back(authority, version, parameter); });
    return int(_requestGroups.size()) - 1;
}

void HovHttp2Impl::SetOption(int groupId, const Options& options)
{
    Post(groupId, [options](ZirnHttp2Group& group) { group.SetOption(options); });
}

void HovHttp2Impl::EnqueueRequest(Ref<Request> request)
{
    RequestGroup& group = Group(request->RequestGroupId);
    if (_isCriticalError)
        return Finish(*request, {.ErrorMessage = group.ErrorMessage});
    request->Status = RequestStatus::NotCompleted;
    request->ResponseParameter = {};
    if (auto* file = dynamic_cast<GetFileRequest*>(request.get()))
    {
        // Done before the search, which tells a bare name from a path: "a.bin" goes to the
        // temporary folder, while "dir\a.bin" becomes "dir/a.bin" and stays there.
        std::ranges::replace(file->SavePath, '\\', '/');
        if (file->SavePath.find('/') == std::string::npos)
            file->SavePath.insert(0, _parameter.DownloadTemporaryPath);
        std::error_code ignored; // writing the file and moving it there say what is wrong
        std::filesystem::create_directories(_parameter.DownloadTemporaryPath, ignored);
        std::filesystem::create_directories(std::filesystem::path(file->SavePath).parent_path(), ignored);
    }
    // A new number for each sending, even of the same object, so a late result can't be taken for
    // that of a newer one.
    const int64_t number = ++_lastNumber;
    // The closure needs its own Ref before the next line moves this one away.
    Post(request->RequestGroupId, [request, number](ZirnHttp2Group& library) { library.Send(number, request); });
    group.Issued.emplace(number, std::move(request));
    group.Status = HovHttp2Status::Working;
}

void HovHttp2Impl::RequestAbort(int groupId)
{
    if (_isCriticalError)
        return;
    RequestGroup& group = Group(groupId);
    for (const auto& [number, request] : std::exchange(group.Issued, {}))
        Finish(*request, {.ErrorMessage = "aborted", .IsAborted = true});
    BeginAnew(group, HovHttp2Status::Idle);
    Post(groupId, &ZirnHttp2Group::Abort);
}

void HovHttp2Impl::ResumeRequests(int groupId)
{
    if (_isCriticalError)
        return;
    BeginAnew(Group(groupId), HovHttp2Status::Working);
    Post(groupId, &ZirnHttp2Group::ResumeRequests);
}

void HovHttp2Impl::BeginAnew(RequestGroup& group, HovHttp2Status status)
{
    // Lets Deliver tell an old error from a new one. If a resume raises the count from 1 to 2, a
    // report that still carries 1 can't put the group back into NetworkError.
    ++group.Orders;
    group.Status = status;
    group.ErrorDetails = Error::None;
    group.ErrorMessage.clear();
}

void HovHttp2Impl::Post(int groupId, std::function<void(ZirnHttp2Group&)> order)
{
    _thread.Post(
        [groupId, order = std::move(order)](NetworkThread::Groups& groups) { order(groups[size_t(groupId)]); });
}

void HovHttp2Impl::Update()
{
    if (_isCriticalError)
        return;
    if (++_frameIndex % 30 == 0)
        WatchNetwork();
    NetworkThread::Report report = _thread.TakeReport();
    // End throws, so nothing below runs then; it has already failed the requests in Issued.
    if (report.End)
        End(*report.End);
    for (size_t i = 0; i < report.Groups.size(); ++i)
        Deliver(_requestGroups[i], report.Groups[i]);
}

void HovHttp2Impl::WatchNetwork()
{
    std::string network = _parameter.Reachability();
    if (network == _network)
        return;
    _network = std::move(network);
    if (!_network.empty())
        _thread.Post([](NetworkThread::Groups& groups) { std::ranges::for_each(groups, &ZirnHttp2Group::Disconnect); });
}

void HovHttp2Impl::Deliver(RequestGroup& group, NetworkThread::GroupReport& report)
{
    const ZirnHttp2Group::State& state = report.State;
    group.ReceivedSize = state.ReceivedSize;
    if (state.Error != Error::None && state.Orders == group.Orders)
    {
        group.Status = HovHttp2Status::NetworkError;
        group.ErrorDetails = state.Error;
        group.ErrorMessage = state.ErrorMessage;
    }
    for (ZirnHttp2Group::Finished& finished : report.Finished)
        if (const auto issued = group.Issued.extract(finished.Number)) // else it was aborted meanwhile
            Finish(*issued.mapped(), std::move(finished.Response));
    // Only from Working: a NetworkError has to stay visible until an order changes it.
    if (group.Issued.empty() && group.Status == HovHttp2Status::Working)
        group.Status = HovHttp2Status::Idle;
}

void HovHttp2Impl::End(const CriticalErrorException& reason)
{
    // Makes the next Update return at once, so that the exception comes a single time.
    _isCriticalError = true;
    for (RequestGroup& group : _requestGroups)
    {
        group.Status = HovHttp2Status::CriticalError;
        group.ErrorDetails = reason.Cause;
        group.ErrorMessage = reason.what();
        for (const auto& [number, request] : std::exchange(group.Issued, {}))
            Finish(*request, {.ErrorMessage = group.ErrorMessage});
    }
    // Comes last, when the groups and requests already show the failure. It throws a copy, as
    // reason lives in the report that Update holds.
    throw reason;
}

} // namespace App
