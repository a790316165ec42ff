// Feeds bytes that nobody vouches for to everything that reads them: envelope, blocks, messages, records, JSON.
#include "base/Codec.hpp"
#include "base/PackReader.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/save.hpp"
#include "records/user/user_data.hpp"

using namespace Shared;

// Tries the input as it is and also expanded, so that the fuzzer gets past the compression without
// having to find a valid stream.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::string_view bytes(reinterpret_cast<const char*>(data), size);
    ProtocolByteBuffer::GetMainData(bytes);
    const auto plain = Expand(bytes, 1 << 20);
    for (const std::string_view part : {bytes, plain ? std::string_view(*plain) : std::string_view()})
    {
        try
        {
            // Just PackError is an expected answer to bad bytes. Another exception leaves the
            // function and is reported as a crash.
            UnpackCmd(part);
        }
        catch (const PackError&)
        {
        }
        Ref<UserData> user;
        // A user that could be read must also be writable; the trap turns a broken promise into a
        // crash that the fuzzer notices.
        if (Unpack(part, user) && user && Pack(user).empty())
            __builtin_trap();
        Ref<DungeonExploringData> run;
        Unpack(part, run);
        Ref<PrefsData> prefs;
        Unpack(part, prefs);
        FromJson(part, user);
    }
    return 0;
}
