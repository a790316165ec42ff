/*
 * Exercises the layers a message passes through on its way to the server and back: packing,
 * compression in blocks, the envelope with its digest, and the cipher chosen by the kind of
 * message. Wrap and Unwrap are tested as a pair, then the lower steps alone with damaged or
 * handmade bytes. Unusable input mostly shows as an empty optional or a null Info, while a command
 * of the wrong shape throws PackError.
 */
#include "base/Codec.hpp"
#include "base/PackReader.hpp"
#include "net/protocol/Hash.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/service.hpp"
#include "tests/Main.hpp"

using namespace Shared;
using namespace Shared::ProtocolByteBuffer;

TEST(AppCryptor, PadsToBlocks)
{
    struct Case
    {
        size_t Size, Enciphered;
    };
    // Padding adds at least one byte, so a full block grows by another: 16 becomes 32, while 15
    // still fits into 16.
    for (const auto& [size, enciphered] : {Case{0, 16}, {15, 16}, {16, 32}, {40, 48}})
    {
        const auto secret = FileCryptor.Encrypt(std::string(size, 'x'));
        ASSERT_TRUE(secret);
        EXPECT_EQ(secret->size(), enciphered);
        EXPECT_EQ(FileCryptor.Decrypt(*secret), std::string(size, 'x'));
        EXPECT_NE(NetworkCryptor.Encrypt(std::string(size, 'x')), secret);
    }
    // Seventeen bytes are no whole number of 16-byte blocks, so nothing is deciphered.
    EXPECT_EQ(FileCryptor.Decrypt("seventeen bytes !"), std::nullopt);
}

TEST(Envelope, GoesRoundForPlainAndEncipheredKinds)
{
    ProtocolCmdLoginRequest login;
    login.AccountId = "somebody";
    const auto body = Wrap(RecordOf<ProtocolCmdLoginRequest>::Info, &login);
    ASSERT_TRUE(body);
    EXPECT_EQ(body->size() % 16, 0u);
    EXPECT_EQ(
        Unwrap(RecordOf<ProtocolCmdLoginRequest>::Info, *body).As<ProtocolCmdLoginRequest>()->AccountId, "somebody");
    // A record read as the derived type can also be asked for as its base.
    EXPECT_NE(Unwrap(RecordOf<ProtocolCmdLoginRequest>::Info, *body).As<ProtocolCmdRequest>(), nullptr);
    EXPECT_EQ(Unwrap(RecordOf<ProtocolCmdLoginRequest>::Info, *body, 10).Info, nullptr) << "longer than is expected";

    const auto plain = Wrap(RecordOf<ProtocolVersionCheckRequest>::Info, MakeRef<ProtocolVersionCheckRequest>().get());
    ASSERT_TRUE(plain);
    EXPECT_TRUE(GetMainData(*plain));
    // The reader goes by the kind it is told to expect, so a plain envelope read as a login is
    // refused.
    EXPECT_EQ(Unwrap(RecordOf<ProtocolCmdLoginRequest>::Info, *plain).Info, nullptr) << "taken for an enciphered kind";

    const MessageInfo& kind = *FindMessage(RecordOf<ProtocolCmdLoginRequest>::Info);
    EXPECT_EQ(SendSecurityProcess(kind, "x", nullptr), std::nullopt) << "never plain for want of a cipher";
}

TEST(Envelope, RefusesWhatWasChanged)
{
    const std::string envelope = CreateBuffer("payload");
    EXPECT_EQ(envelope.size(), HeaderSize + 7);
    EXPECT_EQ(GetMainData(envelope), "payload");
    EXPECT_EQ(GetMainData(envelope + "x"), std::nullopt);
    EXPECT_EQ(GetMainData(envelope.substr(0, 40)), std::nullopt);
    std::string changed = envelope;
    changed.back() ^= 1;
    EXPECT_EQ(GetMainData(changed), std::nullopt);
    changed = envelope;
    // Byte 50 lies in the header's digest area, behind the part that is checked, so this change
    // goes unnoticed.
    changed[50] = 1;
    EXPECT_EQ(GetMainData(changed), "payload") << "the rest of the digest area is not compared";
    EXPECT_EQ(GetMainData(CreateBuffer("")), "");
}

TEST(Envelope, CompressesInBlocks)
{
    std::string text(100'000, 'a');
    text[70'000] = 'b';
    const std::string compressed = Compress(text);
    // In MessagePack 0x95 opens an array of five: one entry for the sizes, then the four blocks.
    EXPECT_EQ(uint8_t(compressed[0]), 0x95) << "sizes and four blocks";
    EXPECT_EQ(Expand(compressed), text);
    EXPECT_EQ(Expand(compressed, 50'000), std::nullopt);
    EXPECT_EQ(Expand(compressed.substr(0, compressed.size() - 1)), std::nullopt);
    EXPECT_EQ(Expand("\x2a"), "\x2a") << "what isn't compressed reads as it stands";
    // A single byte makes one block, hence an array of two.
    EXPECT_EQ(uint8_t(Compress("\xc0")[0]), 0x92);
}

TEST(ProtocolCmd, ReadsWhatItKnows)
{
    EXPECT_EQ(UnpackCmd("\xc0").Info, nullptr);
    // The bytes are an array of two: the 16-bit number 0x100a, then a map with the one entry x =
    // 1.
    EXPECT_EQ(UnpackCmd("\x92\xcd\x10\x0a\x81\xa1x\x01").Info, nullptr) << "an unknown key";
    EXPECT_EQ(UnpackCmd(std::string("\x92\x02\x81\xa7ResCode\x07", 12)).As<ProtocolCmdResponse>()->ResCode, 7);
    EXPECT_THROW(UnpackCmd("\x93\x01\x01\x01"), PackError);
    // Key 2 is known here, but ResCode holds a string where a number belongs, which throws instead
    // of giving an empty result.
    EXPECT_THROW(UnpackCmd(std::string("\x92\x02\x81\xa7ResCode\xa1x", 13)), PackError);
}

TEST(Hash, KnowsItsDigests)
{
    EXPECT_EQ(ToHex(ComputeHash(HashAlgorithm::Md5, "")), "d41d8cd98f00b204e9800998ecf8427e");
    // The two pieces are hashed as one text, "abc"; the flag asks for capital letters.
    EXPECT_EQ(ToHex(ComputeHash(HashAlgorithm::Sha256, "ab", "c"), true),
        "BA7816BF8F01CFEA414140DE5DAE2223B00361A396177A9CB410FF61F20015AD");
    EXPECT_EQ(ComputeHash(HashAlgorithm::Sha512, "").size(), 64u);
}
