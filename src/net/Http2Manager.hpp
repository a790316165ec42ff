#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/Clock.hpp"
#include "net/Http2Group.hpp"
#include "net/transport/HovHttp2.hpp"

#include <optional>

namespace App
{

// Keeps the HTTP transport running, and hands a group without a connection to the error queue.
class Http2Manager final : public SingletonComponent<Http2Manager>
{
public:
    void Initialize(const HovHttp2::Options& options); // for every group, also those to come
    Ref<Http2Group> AddGroup(const std::string& authority, HovHttp2::HttpVersion version); // "127.0.0.1:8080"
    Ref<Http2Group> DefaultGroup() const { return _groups.front(); }

private:
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override { HovHttp2::Uninitialize(); }
    void EachFrame() override;

    HovHttp2::Options _defaultOptions;
    std::vector<Ref<Http2Group>> _groups;
    std::optional<Clock::RealTimeHold> _hold; // while requests are under way
};

} // namespace App
