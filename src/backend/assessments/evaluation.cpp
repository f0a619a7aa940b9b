#include "backend/assessments/evaluation.h"
#include "backend/transport/client.h"

TaskOf<std::optional<TobixMathSummaryData>> EvaluationTarnuk::EvaluateTobixMath(TobixMathEvaluationRequest scores) {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::TobixMathEvaluationRequest(scores, "tobixmath"));
    co_return reply ? reply->payload : std::nullopt;
}

TaskOf<std::optional<TobixDeuSummaryData>> EvaluationTarnuk::EvaluateTobixDeu(TobixDeuEvaluationRequest scores) {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::TobixDeuEvaluationRequest(scores, "tobixdeu"));
    co_return reply ? reply->payload : std::nullopt;
}
