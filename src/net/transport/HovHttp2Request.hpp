#pragma once
#include "base/Ref.hpp"
#include "core/App.hpp"

#include <cstdint>
#include <string>
#include <vector>

namespace App::HovHttp2
{

enum class RequestStatus : int32_t
{
    Ng = -1, // failed or aborted
    Ok = 0,
    NotCompleted = 1, // on its way
    Requested = 2 // not submitted yet
};

enum class PriorityLevel : int32_t
{
    ZirnHttp2PriorityTop = 1,
    ZirnHttp2PriorityHigh = 2,
    ZirnHttp2PriorityMiddle = 3,
    ZirnHttp2PriorityLow = 4
};

enum class HashAlgorithmType : int32_t
{
    None = 0,
    MD5 = 1,
    CRC32 = 2
};

struct HttpResponseParameter
{
    std::string Data; // of a request into memory
    int64_t DataSize = 0;
    uint32_t ResponseCode = 0; // 0 unless all of the answer has come
    std::string FinalUri; // where the redirects have led; of a success
    std::string RawHeader; // lines of the final answer, its status line first
    std::string ErrorMessage; // empty when all went well
    bool IsAborted = false; // somebody has given it up
};

// What is asked for and, once it is done, what came back. Nothing of it may be changed while it is on its way.
struct Request
{
    virtual ~Request() = default;
    bool IsDone() const { return Status <= RequestStatus::Ok; }

    std::string Uri;
    int RequestGroupId = 0;
    std::vector<std::string> Headers; // "Accept: application/x-msgpack"
    PriorityLevel Priority = PriorityLevel::ZirnHttp2PriorityMiddle;

    RequestStatus Status = RequestStatus::Requested;
    HttpResponseParameter ResponseParameter;
};

struct GetRequest final : Request // into memory
{
};

struct GetFileRequest final : Request
{
    std::string SavePath; // replaced only by a whole file that has the expected hash
    HashAlgorithmType HashAlgorithm = HashAlgorithmType::None;
    std::string ExpectHash; // in hexadecimal digits
};

struct PostRequest final : Request
{
    std::string Data;
};

} // namespace App::HovHttp2
