/**
 * Numbers for kinds of messages; 4 to 8 have no name here.
 */
export const MessageType = { Order: 1, Logistics: 2, AfterSales: 3, System: 9 }
