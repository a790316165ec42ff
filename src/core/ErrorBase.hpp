#pragma once
#include "core/IError.hpp"

namespace App
{

// Base of every kind of error. Each kind first retries or gives up what failed, then calls the base.
//   class AssetLoadError final : public ErrorBase, public IAssetLoadError
class ErrorBase : public IError
{
public:
    ErrorBase(int64_t id, std::string message) : _id(id), _message(std::move(message)) {}

    int64_t ErrorId() const override { return _id; }
    const std::string& ErrorMessage() const override { return _message; }
    bool IsErrorDone() const override { return _isDone; }
    void SetErrorDone(bool isDone) override { _isDone = isDone; }

    void Retry() override { _isDone = true; }
    void Abort() override { _isDone = true; }

private:
    int64_t _id;
    std::string _message;
    bool _isDone = false;
};

} // namespace App
