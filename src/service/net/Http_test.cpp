#include "service/net/Http.h"

#include "service/net/NetworkFailure.h"
#include "service/net/Reader.h"

#include <gmock/gmock.h>
#include <zlib.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace QZ::Net {
namespace {

/// The body, or what is wrong with the reply.
std::string ReadReply(std::string_view bytes) {
    try {
        Reader reader(bytes);
        ReadStatus(reader);
        const HttpHeaders headers = ReadHeaders(reader);
        std::string body;
        ReadBody(reader, headers, [&](std::string_view piece) { body += piece; });
        return body;
    } catch (const NetworkError& error) {
        return std::string("! ") + error.what();
    }
}

TEST(Http, ReadsTheStatus) {
    Reader reader("HTTP/1.1 200 OK\r\nHTTP/1.1 503 Service Temporarily Unavailable\nHTTP/1.1 200 \nHTTP/1.1 200\r\n");
    EXPECT_EQ(ReadStatus(reader).text, "OK");
    const HttpStatus busy = ReadStatus(reader);
    EXPECT_EQ(busy.code, 503);
    EXPECT_EQ(busy.text, "Service Temporarily Unavailable");
    EXPECT_EQ(ReadStatus(reader).text, "");
    EXPECT_THROW(ReadStatus(reader), NetworkError);
}

TEST(Http, ReadsHeaders) {
    Reader reader("Content-Type:text/plain\r\nSet-Cookie: a=1\r\nEmpty:\r\nset-cookie :b=2 \r\n\r\nbody");
    EXPECT_THAT(ReadHeaders(reader),
                ElementsAre(Pair("content-type", "text/plain"), Pair("empty", ""), Pair("set-cookie", "a=1; b=2")));
    EXPECT_EQ(reader.ReadSome(), "body");
}

TEST(Http, ReadsBodiesOfEveryKind) {
    struct Case {
        std::string headers;
        std::string body;
        std::string result;
    };
    const std::string chunked = "Transfer-Encoding: chunked";
    for (const Case& c : std::vector<Case>{
             {"Content-Length: 4", "body+", "body"},
             {"Content-Length: 0", "", ""},
             {"Connection: close", "body", "body"},
             {"Content-Length: 4", "bod", "! Read Failed"},
             {"Content-Length: -4", "body", "! Failed to read body, content length header is missing"},
             {"Content-Length: 4\r\nContent-Length: 5", "body+",
              "! Failed to read body, content length header is missing"},
             {"Content-Length: 99999999999", "body", "! Failed to read body, content length header is missing"},
             {"X: 1", "body", "! Missing Content-Length header!"},
             {"Transfer-Encoding: Chunked", "4\r\nbody\r\n0\r\n\r\n", "! Missing Content-Length header!"},
             {chunked, "4\r\nbody\r\n 1a \r\nabcdefghijklmnopqrstuvwxyz\r\n0\r\n\r\n",
              "bodyabcdefghijklmnopqrstuvwxyz"},
             {chunked, "4\r\nbody\r\n0\r\nChecksum: 17\r\n\r\n", "body"},
             {chunked, "4\r\nbody\r\n", "! Read Failed"},
             {chunked, "3\r\nbody\r\n0\r\n\r\n", "! a chunk is longer than it says"},
             {chunked, "4;name=1\r\nbody\r\n", "! Failed to decoded chunked response, line:4;name=1"},
             {chunked, "0x4\r\nbody\r\n", "! Failed to decoded chunked response, line:0x4"},
             {chunked, "-4\r\nbody\r\n", "! Failed to decoded chunked response, line:-4"},
             {chunked, "80000000\r\nbody\r\n", "! Failed to decoded chunked response, line:80000000"},
             {chunked, "\r\nbody\r\n", "! Failed to decoded chunked response, line:"},
         }) {
        SCOPED_TRACE(c.headers + "\n" + c.body);
        EXPECT_EQ(ReadReply("HTTP/1.1 200 OK\r\n" + c.headers + "\r\n\r\n" + c.body), c.result);
    }
}

TEST(Http, RefusesHeadsThatMakeNoSenseOrHaveNoEnd) {
    const std::string ok = "HTTP/1.1 200 OK\r\n";
    std::string many = ok;
    for (int i = 0; i < 20; ++i) many += "X: " + std::string(20'000, 'x') + "\r\n";
    EXPECT_THAT(ReadReply(""), HasSubstr("Read Failed"));
    EXPECT_THAT(ReadReply("HTTP/1.1 2"), HasSubstr("Read Failed"));
    EXPECT_THAT(ReadReply("HTTP/1.1 all right\r\n"), HasSubstr("Failed to parse status header: HTTP/1.1 all right"));
    EXPECT_THAT(ReadReply(ok + "X: 1\r\nno colon\r\n"), HasSubstr("Failed to parse header: no colon"));
    EXPECT_THAT(ReadReply(ok + std::string(100'000, 'x')), HasSubstr("a line without end"));
    EXPECT_THAT(ReadReply(ok + std::string(100'000, '\r')), HasSubstr("a line without end"));
    EXPECT_THAT(ReadReply(many), HasSubstr("headers without end"));
}

std::string Compress(std::string_view bytes) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = bytes.size();
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = packed.size();
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

TEST(Http, UnpacksBodies) {
    const std::string text(300'000, 'x');
    const std::string packed = Compress(text);
    EXPECT_TRUE(Decompress(packed) == text);
    EXPECT_TRUE(Decompress(packed + Compress("end")) == text + "end");
    EXPECT_THROW(Decompress(packed.substr(0, packed.size() - 9)), NetworkError);
    EXPECT_THROW(Decompress("plain text"), NetworkError);
    EXPECT_THROW(Decompress(packed, text.size() - 1), NetworkError);
}

TEST(Http, LetsNobodySmuggleInHeaders) {
    EXPECT_EQ(MakeHead({"GET / HTTP/1.1", "A:b"}), "GET / HTTP/1.1\r\nA:b\r\n\r\n");
    EXPECT_THROW(MakeHead({"GET /\r\nCookie:a HTTP/1.1"}), NetworkError);
}

TEST(Http, ShowsNoSecretsOfAnAddress) {
    EXPECT_EQ(WithoutSecrets(Uri("https://anna:secret@game.test:8443/util/ping?stoken=123")),
              "https://game.test:8443/util/ping");
}

}  // namespace
}  // namespace QZ::Net
