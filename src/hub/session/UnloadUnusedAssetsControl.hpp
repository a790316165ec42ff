#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

// Frees what no scene uses any more, on anybody's request: once for all who ask meanwhile, and never while something is
// loading.
class UnloadUnusedAssetsControl final : public Tracked
{
public:
    void Request(bool callGc); // with that, the memory goes back to the device as well
    void UpdateStatus(); // once a frame
    bool IsBusy() const { return _status != Status::None; }

    Routine Wait(); // until it is done, or for as long as the design data allow
    Routine CheckHovraAutoUnloadByTime(); // the time in which the engine frees things by itself

private:
    enum class Status
    {
        None,
        Request,
        WaitUnload
    };

    void UpdateParam();

    Status _status = Status::None;
    bool _withGc = false;
    Coroutine _unload;
    double _unloadStart = 0; // real time
    int64_t _unloadWaitMsec = 3000, _hovraAutoUnloadWaitMsec = 100;
};

} // namespace App
