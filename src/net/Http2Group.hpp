#pragma once
#include "core/App.hpp"

#include <cstdint>

namespace App
{

// The requests to one host. Http2Manager makes them.
class Http2Group
{
public:
    explicit Http2Group(int id) : _id(id) {}

    int GroupId() const { return _id; }
    bool IsConnecting() const; // has requests under way, or waiting for the player's answer
    int64_t TotalProgressSize() const; // bytes received since the last reset
    void ResetProgress();

    void Resume(); // after a network error: all its requests go out again
    void Abort(); // ends them
    bool TakeNetworkError(); // true once for each time that it lost its connection

    bool IsSilent = false; // its failures are given up without asking the player

private:
    int _id;
    int64_t _progressStart = 0;
    bool _isErrorTaken = false;
};

} // namespace App
