#pragma once
#include "core/util/CommonUtil.hpp"
#include "engine/Routine.hpp"
#include "engine/WorkerTask.hpp"
#include "storage/FileUtil.hpp"
#include "storage/Serializer.hpp"

#include <atomic>
#include <memory>

namespace App
{

// One record in a file of its own, written and read whole. No error leaves it; the flags tell how it went.
//   Savedata<AssetBundleSaveInfo> save;
//   save.Path = FileUtil::GetDocumentsPath() + "/Sabsi000";
//   co_yield save.LoadAsync();
//   if (!save.IsError) …
template <class T, bool IsHashed = false>
class Savedata : public Tracked
{
public:
    std::string Path; // its extension gives way to that of the form; "Save" among the documents while empty
    std::string MessagePackExt = Serializer::MessagePackExt;
    SerializeType Type = SerializeType::Json;
    std::string Validation; // the CalcTableVersion that the contents should have; empty takes any

    Ref<T> Data; // stays as it was when a load fails
    void SetDefault(Ref<T> data)
    {
        if (!Data)
            Data = std::move(data);
    }

    bool IsDone = false; // the last save or load has ended
    bool IsError = false; // and failed
    bool IsValid = false; // the last load found what it expected; other contents come too, unless the file is hashed

    void Save()
    {
        Begin();
        End(Data && Serializer::WriteFile(FilePath(), Type, ToBytes()));
    }
    void Save(Ref<T> data)
    {
        Data = std::move(data);
        Save();
    }
    Ref<T> Load() // none when it fails
    {
        Begin();
        return Take(Read(FilePath(), Type, Validation));
    }
    Ref<T> LoadFromMemory(std::string file) // a MessagePack file's image
    {
        Begin();
        return Take(FromBytes(SerializeType::MessagePack, Serializer::Decipher(std::move(file)), Validation));
    }

    // The same, while a worker has to do with the file.
    Routine SaveAsync()
    {
        Begin();
        if (!Data)
        {
            End(false);
            co_return;
        }
        // Packed here and now, since the record may change before the worker has come to it. Another one may still be
        // writing the last.
        const auto write = [turn = _turn, number = _saves++, path = FilePath(), type = Type, bytes = ToBytes()]
        {
            for (int now; (now = *turn) != number;)
                turn->wait(now);
            const bool isWritten = Serializer::WriteFile(path, type, bytes);
            *turn = number + 1;
            turn->notify_all();
            return isWritten;
        };
        const auto task = WorkerTask<bool>::Start(write);
        co_yield CommonUtil::WaitForCompleted(task);
        End(task.Result());
    }
    Routine SaveAsync(Ref<T> data)
    {
        Data = std::move(data);
        return SaveAsync();
    }
    Routine LoadAsync()
    {
        Begin();
        const auto task = WorkerTask<Contents>::Start(
            [path = FilePath(), type = Type, expected = Validation] { return Read(path, type, expected); });
        co_yield CommonUtil::WaitForCompleted(task);
        Take(task.Result());
    }

private:
    struct Contents
    {
        Ref<T> Record;
        bool IsValid = false;
    };

    std::string FilePath() const
    {
        return Serializer::FilePath(Path.empty() ? FileUtil::GetDocumentsPath() + "/Save" : Path, Type, MessagePackExt);
    }
    std::string ToBytes() const
    {
        return IsHashed ? Serializer::ToHashedBytes(Type, Data) : Serializer::ToBytes(Type, Data);
    }
    static Contents FromBytes(SerializeType type, const std::optional<std::string>& bytes, const std::string& expected)
    {
        if (!bytes)
            return {};
        Ref<T> record =
            IsHashed ? Serializer::FromHashedBytes<T>(type, *bytes) : Serializer::FromBytes<T>(type, *bytes);
        return {std::move(record), expected.empty() || expected == CalcTableVersion(*bytes)};
    }
    static Contents Read(const std::string& path, SerializeType type, const std::string& expected)
    {
        return FromBytes(type, Serializer::ReadFile(path, type), expected);
    }

    void Begin() { IsDone = IsError = false; }
    void End(bool isGood)
    {
        IsError = !isGood;
        IsDone = true;
    }
    Ref<T> Take(Contents contents)
    {
        End(contents.Record != nullptr);
        IsValid = !IsError && contents.IsValid;
        if (contents.Record)
            Data = contents.Record;
        return contents.Record;
    }

    int _saves = 0; // begun beside the frames
    const std::shared_ptr<std::atomic<int>> _turn = std::make_shared<std::atomic<int>>(0); // and which of them is next
};

// Guarded by a digest of its own: a file that was damaged or edited doesn't load.
template <class T>
using SavedataWithHash = Savedata<T, true>;

} // namespace App
