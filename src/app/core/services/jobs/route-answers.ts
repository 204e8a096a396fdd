import type { HttpService } from '../session/http.service';

/** Keeps a slow answer about the route from taking back what has been reported since it was asked for. */
export class RouteAnswers {
  private reports = 0;

  constructor(private readonly http: HttpService) {}

  /** A lost report counts, too: it may have been carried out. */
  report<T>(request: Promise<T>): Promise<T> {
    return request.finally(() => this.reports++);
  }

  /** What was asked for before the last report has ended is dropped, and asked for again. */
  async read<T>(ask: () => Promise<T>): Promise<T> {
    const call = this.http.inThisTone();
    let answer: T;
    let reports: number;
    do {
      reports = this.reports;
      answer = await call(ask);
    } while (reports !== this.reports);
    return answer;
  }
}
