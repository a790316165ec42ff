/*
 * Drives the HTTP transport once a frame and turns its failures into errors on the queue. A group
 * comes from AddGroup, except for group 0, which exists from waking on. While the transport
 * reports a critical error the frame's work is skipped altogether.
 */
#include "net/Http2Manager.hpp"

#include "core/ErrorManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "net/CriticalNetworkError.hpp"
#include "net/NetworkError.hpp"
#include "storage/FileUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(Http2Manager)

void Http2Manager::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    const std::string folder = Folders::Persistent() + "/Http2Cache";
    FileUtil::DeleteDirectory(folder); // with what was half there when the game was killed
    HovHttp2::Initialize(_defaultOptions, {.MaxGroupCount = 50, .DownloadTemporaryPath = folder});
    _groups = {MakeRef<Http2Group>(0)};
}

void Http2Manager::Initialize(const HovHttp2::Options& options)
{
    // Kept for groups made later, which AddGroup sets up from it; the loop serves those that exist
    // already.
    _defaultOptions = options;
    for (const auto& group : _groups)
        HovHttp2::SetOption(options, group->GroupId());
}

Ref<Http2Group> Http2Manager::AddGroup(const std::string& authority, HovHttp2::HttpVersion version)
{
    const auto group = MakeRef<Http2Group>(HovHttp2::CreateRequestGroup(authority, version));
    HovHttp2::SetOption(_defaultOptions, group->GroupId());
    _groups.push_back(group);
    return group;
}

void Http2Manager::EachFrame()
{
    if (HovHttp2::IsCriticalError())
        return;
    const auto queue = ErrorManager::Instance();
    try
    {
        HovHttp2::Update();
    }
    catch (const HovHttp2::CriticalErrorException& error)
    {
        // Let go here, because the return skips the code at the end that would do it.
        _hold.reset();
        queue->RequestError(
            MakeRef<CriticalNetworkError>(int64_t(error.Cause), std::string("HovHttp2 CriticalError:") + error.what()));
        return;
    }
    // This runs every frame, yet a loss is queued once, since TakeNetworkError gives true only the
    // first time.
    for (const auto& group : _groups)
        if (group->TakeNetworkError())
            queue->RequestError(MakeRef<NetworkError>(group));

    const bool isWorking = std::ranges::any_of(_groups, [](const auto& group)
        { return HovHttp2::GetGroupStatus(group->GroupId()) == HovHttp2::HovHttp2Status::Working; });
    // Acts only on a change: emplace on a hold that exists would end it and begin another.
    if (isWorking != _hold.has_value())
        isWorking ? void(_hold.emplace()) : _hold.reset();
}

} // namespace App
