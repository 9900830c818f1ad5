// Reads a reply of 1 MB that is full of 64-bit numbers, against code written by hand for exactly this text.
#include <charconv>
#include <stdexcept>

#include <benchmark/benchmark.h>

#include "engine/text/Json.h"

using namespace engine;

namespace {

struct BenchItem {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    int32_t heroidx = 0;
    uint64_t owner = 0;
    uint16_t level = 0;
    uint64_t acquired = 0;
    std::string name;
};
DESCRIBE(BenchItem, itemidx, heroidx, owner, level, acquired, name)

struct BenchReply {
    DESCRIBED_RECORD
    int32_t packet_status = 0;
    std::vector<BenchItem> items;
};
DESCRIBE(BenchReply, packet_status, items)

const std::string& ReplyText() {
    static const std::string text = [] {
        BenchReply reply;
        uint64_t random = 88172645463325252;
        const auto next = [&random] {
            random ^= random << 13;
            random ^= random >> 7;
            random ^= random << 17;
            return random;
        };
        for (int i = 0; i < 7600; ++i)
            reply.items.push_back(
                {next(), i, next(), static_cast<uint16_t>(next()), next() >> 4, "item_" + std::to_string(i)});
        return Json::Write(reply);
    }();
    return text;
}

// The least that the job needs: keys are compared and numbers read, in the one order that the text has.
class PlainReader {
public:
    explicit PlainReader(std::string_view text) : at(text.data()), end(at + text.size()) {}

    void Read(BenchReply& reply) {
        Expect("{\"packet_status\":");
        Number(reply.packet_status);
        Expect(",\"items\":[");
        while (at != end && *at != ']') {
            BenchItem& item = reply.items.emplace_back();
            Expect("{\"itemidx\":");
            Number(item.itemidx);
            Expect(",\"heroidx\":");
            Number(item.heroidx);
            Expect(",\"owner\":");
            Number(item.owner);
            Expect(",\"level\":");
            Number(item.level);
            Expect(",\"acquired\":");
            Number(item.acquired);
            Expect(",\"name\":\"");
            const char* const start = at;
            while (at != end && *at != '"') ++at;
            item.name.assign(start, at);
            Expect("\"}");
            if (at != end && *at == ',') ++at;
        }
        Expect("]}");
    }

private:
    void Expect(std::string_view text) {
        if (static_cast<size_t>(end - at) < text.size() || std::memcmp(at, text.data(), text.size()) != 0)
            throw std::runtime_error("unexpected text");
        at += text.size();
    }
    template <class T> void Number(T& value) {
        const auto result = std::from_chars(at, end, value);
        if (result.ec != std::errc()) throw std::runtime_error("no number");
        at = result.ptr;
    }

    const char* at;
    const char* end;
};

void JsonReadPlain(benchmark::State& state) {
    for (auto _ : state) {
        BenchReply reply;
        PlainReader(ReplyText()).Read(reply);
        benchmark::DoNotOptimize(reply);
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * ReplyText().size()));
}
BENCHMARK(JsonReadPlain)->Unit(benchmark::kMicrosecond);

void JsonRead(benchmark::State& state) {
    for (auto _ : state) {
        BenchReply reply;
        Json::Read(ReplyText(), reply);
        benchmark::DoNotOptimize(reply);
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * ReplyText().size()));
}
BENCHMARK(JsonRead)->Unit(benchmark::kMicrosecond);

}  // namespace
